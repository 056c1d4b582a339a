import { packageAddress, readPackageFile } from './files';
import { hash } from './hashes';
import type { CompileTheme } from './less';
import { log } from './logging';
import { getScreenHeight, getScreenWidth, isLandscape } from './platform';
import { setCurrentScaleFactor } from './screen/scaleFactor';
import { loadScript } from './scripts';
import { state } from './state';
import { CACHE_KEY_PREFIX, getLocalStorage, removeStoredLessEntries } from './storage';
import { addCompatibilityCss, addCss, STYLE_ID, writeCss } from './styles';
import { themeKey } from './themeKey';

export const SCREEN_BREAKPOINT = 400;
const HASH_KEY = 'defaultLessHash';
/** How long after the start to look for edited style files, in ms. Reading them earlier would slow down the start. */
const CHECK_DELAY = 5000;

type ServerText = string | null | undefined;

const sources = new Map<string, Promise<string>>();

/** Reads a style file of the package. An unreadable file counts as empty, so that the application still starts. */
function source(name: string): Promise<string> {
  const known = sources.get(name);
  if (known) return known;
  const reading = readPackageFile(`css/${name}.less`).then((text) => text ?? '');
  sources.set(name, reading);
  return reading;
}

/** The shorter side of the screen decides. A browser window never counts as large. */
export function isLargeScreen(): boolean {
  return state.isMobile && (isLandscape() ? getScreenHeight() : getScreenWidth()) >= SCREEN_BREAKPOINT;
}

export async function ensureDefaultDefinitions(callback: (definitions: string) => void): Promise<void> {
  callback(await source('definitions'));
}

/**
 * Lists all style texts of the package and the server. The last definition of a variable wins everywhere, so each text
 * of the server comes after the one that it changes.
 */
export async function loadLessFiles(
  definitions: ServerText,
  advancedDefinitions: ServerText,
  customStyle: ServerText,
  callback: (segments: string[]) => void,
): Promise<void> {
  const segments = [
    source('elements'),
    source('tesmar'),
    source('definitions'),
    definitions ?? '',
    source('variables'),
    advancedDefinitions ?? '',
    source('style'),
    customStyle ?? '',
    ...(isLargeScreen() ? [source('large_screen')] : []),
  ];
  callback(await Promise.all(segments));
}

function loadSources(...server: [ServerText, ServerText, ServerText]): Promise<string[]> {
  return new Promise((resolve) => loadLessFiles(...server, resolve));
}

/** The preprocessor is large: it loads only when something must be compiled. */
async function compile(segments: readonly string[]): Promise<string> {
  await new Promise<void>((loaded, failed) =>
    loadScript(packageAddress('js/less.js'), 'less', (error) =>
      error ? failed('The preprocessor is missing') : loaded(),
    ),
  );
  return (window as unknown as { readonly compileTheme: CompileTheme }).compileTheme(segments);
}

/** Writes the package's own theme, on which the server's theme is laid later. */
export function setupCss(onFinish: () => void): void {
  setCurrentScaleFactor(null, async () => {
    await writeDefaultTheme();
    onFinish();
  });
}

async function writeDefaultTheme(): Promise<void> {
  const stored = getStoredBuiltTheme();
  if (stored) {
    writeCss(stored, 'defaultCssContent', true);
    // Look for style files that were edited after the build. The stored theme is then removed, and the next start
    // compiles the files.
    setTimeout(readDefaultSources, CHECK_DELAY);
  } else {
    await writeThemeOfSources();
  }
  await addCompatibilityCss();
}

/**
 * The stored theme, if it was compiled from the style files of this build. The build writes the hash of these files
 * into the page, so that the application needn't read them at its start.
 */
function getStoredBuiltTheme(): string | null {
  const name = isLargeScreen() ? 'large-theme-hash' : 'theme-hash';
  const built = document.querySelector(`meta[name=${name}]`)?.getAttribute('content');
  const storage = getLocalStorage();
  return built && storage.getItem(HASH_KEY) === built ? storage.getItem(CACHE_KEY_PREFIX + built) : null;
}

/** Reads the package's style files, and removes all stored themes if the files have changed. */
async function readDefaultSources(): Promise<{ segments: string[]; key: string }> {
  const segments = await loadSources('', '', '');
  const defaultHash = hash(segments.join(''));
  if (getLocalStorage().getItem(HASH_KEY) !== defaultHash) {
    removeStoredLessEntries();
    getLocalStorage().setItem(HASH_KEY, defaultHash);
  }
  return { segments, key: CACHE_KEY_PREFIX + defaultHash };
}

async function writeThemeOfSources(): Promise<void> {
  const { segments, key } = await readDefaultSources();
  const stored = getLocalStorage().getItem(key);
  try {
    const css = stored || (await compile(segments));
    writeCss(css, 'defaultCssContent', true);
    if (!stored) getLocalStorage().setItem(key, css);
  } catch (error) {
    await addCss('css/style.css');
    log(`The theme can't be compiled: ${error}`);
  }
}

export async function getCssCacheKey(
  definitions: ServerText,
  advancedDefinitions: ServerText,
  customStyle: ServerText,
  callback: (key: string) => void,
): Promise<void> {
  const defaults = await source('definitions');
  callback(themeKey(definitions ?? '', advancedDefinitions ?? '', customStyle ?? '', defaults));
}

/** Keeps the package's own theme and those that the core still needs: each takes 100 kB of a small storage. */
async function removeUnusedThemes(): Promise<void> {
  const defaults = await source('definitions');
  const needed = (state.getThemes?.() ?? []).map((theme) =>
    themeKey(theme.definitions ?? '', theme.advancedDefinitions ?? '', theme.customStyle ?? '', defaults),
  );
  removeStoredLessEntries([getLocalStorage().getItem(HASH_KEY) ?? '', ...needed]);
}

let newestTheme = 0;

/** Writes the server's theme. If it can't be compiled, the current theme stays. */
export async function compileLess(
  definitions?: ServerText,
  advancedDefinitions?: ServerText,
  customStyle?: ServerText,
): Promise<void> {
  newestTheme += 1;
  const own = newestTheme;
  const shown = document.getElementById(STYLE_ID);
  const texts: [ServerText, ServerText, ServerText] = [definitions, advancedDefinitions, customStyle];
  try {
    const key = await new Promise<string>((resolve) => getCssCacheKey(...texts, resolve));
    const stored = getLocalStorage().getItem(CACHE_KEY_PREFIX + key);
    const css = stored || (await compile(await loadSources(...texts)));
    // Compiling takes time. If another theme was written or requested meanwhile, that one stays.
    if (own === newestTheme && shown === document.getElementById(STYLE_ID)) {
      writeCss(css, STYLE_ID, true);
      await addCompatibilityCss();
    }
    if (!stored) {
      await removeUnusedThemes();
      getLocalStorage().setItem(CACHE_KEY_PREFIX + key, css);
    }
  } catch (error) {
    log(`The server's theme can't be compiled: ${error}`);
  }
}
