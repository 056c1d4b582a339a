/*
 * Runs the theme module against package files held in memory, while local storage keeps its
 * contents between starts. A start loads the module anew, sets up the package's own theme and
 * hands back the module, whose methods then compile server themes. The tests judge the outcome by
 * the number of compilations, the stored keys and the text of the style elements.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { state } from './state';

/**
 * Changing an entry between two starts plays an edit of the package. A name without an entry reads
 * as null, which the theme module turns into an empty text.
 */
const files: Record<string, string | null> = {};
vi.mock('./files', () => ({
  packageAddress: (path: string) => path,
  readPackageFile: async (path: string) => files[path] ?? null,
}));
vi.mock('./scripts', () => ({
  loadScript: (_url: string, _id: string, callback: (failed: boolean) => void) => callback(false),
}));

/**
 * The result contains all segments that were passed in, so a style element's text shows which
 * sources it was made from.
 */
const compileTheme = vi.fn(async (segments: string[]) => `/* ${segments.join('')} */`);

/** Loads the theme module anew, as a restart of the application does, so that it reads the package's files again. */
async function start(builtHash: string | null = null) {
  // The module keeps the texts it has read, so without this reset an edited file would go
  // unnoticed.
  vi.resetModules();
  document.head.innerHTML = builtHash ? `<meta name="theme-hash" content="${builtHash}">` : '';
  const theme = await import('./theme');
  await new Promise<void>((resolve) => theme.setupCss(resolve));
  return theme;
}

const stored = () => Object.keys(localStorage).filter((key) => key.startsWith('cssCacheKey_'));
const textOf = (id: string) => document.getElementById(id)?.textContent;

beforeEach(() => {
  localStorage.clear();
  compileTheme.mockClear();
  Object.assign(state, { isMobile: false, DEFAULT_SCALE_FACTOR: 1, compileTheme });
  Object.assign(files, { 'css/definitions.less': '@a: 1;\n@b: Blue;\n', 'css/style.less': 'rules' });
});

it('compiles once, and again after a change of the package, which drops every stored theme', async () => {
  const { compileLess } = await start();
  await compileLess('@a: 2;', null, null);
  // One is the package's own theme, the other the server's.
  expect(stored()).toHaveLength(2);
  expect(textOf('themeCssContent')).toContain('@a: 2;');

  await start();
  // Still two: the hash of the files is unchanged, so the package's theme comes from the storage.
  expect(compileTheme).toHaveBeenCalledTimes(2);
  expect(textOf('defaultCssContent')).toContain('rules');

  files['css/style.less'] = 'new rules';
  await start();
  expect(compileTheme).toHaveBeenCalledTimes(3);
  expect(stored()).toHaveLength(1);
});

it('trusts the hash that the build noted, and still notices edited sources later', async () => {
  vi.useFakeTimers();
  await start();
  const builtHash = localStorage.getItem('defaultLessHash');
  files['css/style.less'] = 'edited';
  await start(builtHash);
  expect(textOf('defaultCssContent')).toContain('rules');
  // Runs the delayed check, which finds another hash, drops the stored themes and notes the new
  // hash. The built hash then no longer matches, so the next start reads the files.
  await vi.runAllTimersAsync();
  await start(builtHash);
  expect(textOf('defaultCssContent')).toContain('edited');
  vi.useRealTimers();
});

it('keeps only the themes that are still needed', async () => {
  const { compileLess } = await start();
  Object.assign(state, { getThemes: () => [{ definitions: '@a: 3;' }, { definitions: '@a: 4;' }] });
  for (const value of [2, 3, 4, 5]) await compileLess(`@a: ${value};`);
  compileTheme.mockClear();
  for (const value of [3, 4, 5]) await compileLess(`@a: ${value};`);
  await start();
  expect(compileTheme).not.toHaveBeenCalled();
  // The package's theme, 3, 4 and 5. Unused themes are removed before a new one is stored: 2 goes
  // when 3 arrives, but 5 stays although the core doesn't list it.
  expect(stored()).toHaveLength(4);
});

it('keeps the newest theme when an older one is compiled late', async () => {
  const { compileLess } = await start();
  let finish = () => {};
  compileTheme.mockImplementationOnce(() => new Promise((resolve) => (finish = () => resolve('late'))));
  const late = compileLess('@a: 2;');
  // The first call was the package's theme. The late one must have taken the single delayed
  // implementation before the next theme is requested, or that one would get it.
  await vi.waitFor(() => expect(compileTheme).toHaveBeenCalledTimes(2));
  await compileLess('@a: 3;');
  finish();
  await late;
  expect(textOf('themeCssContent')).toContain('@a: 3;');
});

it('gives one key to themes that look the same', async () => {
  const { getCssCacheKey } = await start();
  const keyOf = (...texts: [string?, string?, string?]) =>
    new Promise<string>((resolve) => getCssCacheKey(texts[0], texts[1], texts[2], resolve));

  // The key of a theme that changes no default: the SHA-256 of two empty texts joined by "_"
  const none = 'd2e2adf7177b7a8afddbc12d1634cf23ea1a71020f6a1308070a16400fb68fde';
  // Case, spaces and order are evened out before definitions equal to a default are dropped, so
  // the next text leaves nothing either.
  expect(await keyOf()).toBe(none);
  expect(await keyOf('@B:blue ;\n @a : 1;')).toBe(none);
  expect(await keyOf('@a: 2; @b: red;')).toBe(await keyOf('@b: red; @a: 2;'));
  expect(await keyOf('@a: 2;')).not.toBe(await keyOf('', '@a: 2;'));
});
