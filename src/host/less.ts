import PluginLoader from 'less/lib/less/environment/abstract-plugin-loader.js';
import createPreprocessor from 'less/lib/less/index.js';

// Without file managers nothing can be imported and no plugin loaded: a theme is one self-contained text.
const preprocessor = Object.assign(createPreprocessor(undefined, []), { PluginLoader, options: {} });

/** Imports are skipped and don't fail, so that the rest of the server's theme still applies. */
const OPTIONS = { javascriptEnabled: false, processImports: false };

export type CompileTheme = (source: string) => Promise<string>;

const compileTheme: CompileTheme = async (source) => (await preprocessor.render(source, OPTIONS)).css;

Object.assign(window, { compileTheme });
