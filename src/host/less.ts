import PluginLoader from 'less/lib/less/environment/abstract-plugin-loader.js';
import createPreprocessor from 'less/lib/less/index.js';
import { describeThemeFault } from './describeThemeFault';

// Without file managers nothing can be imported and no plugin loaded: a theme is one self-contained text.
const preprocessor = Object.assign(createPreprocessor(undefined, []), { PluginLoader, options: {} });

/** Imports are skipped and don't fail, so that the rest of the server's theme still applies. */
const OPTIONS = { javascriptEnabled: false, processImports: false };

/** Compiles the texts of a theme. */
export type CompileTheme = (segments: readonly string[]) => Promise<string>;

const compile = async (text: string) => (await preprocessor.render(text, OPTIONS)).css;

const compileTheme: CompileTheme = (segments) =>
  compile(segments.join('')).catch(async (fault) => {
    throw new Error(await describeThemeFault(fault, segments, compile));
  });

Object.assign(window, { compileTheme });
