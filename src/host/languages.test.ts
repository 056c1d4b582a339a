/*
 * Checks how translation bundles are chosen, merged and reused, while each test decides when a
 * script ends. A listener stops the real load events and queues their scripts; `load` takes the
 * first one from the queue and sends it a custom event instead. The bundles themselves are small
 * functions on `window`.
 */
import { readdirSync } from 'node:fs';
import { beforeEach, expect, it, vi } from 'vitest';
import { state } from './state';

const requests: HTMLScriptElement[] = [];
// Holds each script's load event back until the test releases it.
const hold = (event: Event) => {
  // The events sent by `load` must get through, or their scripts would return to the queue and no
  // bundle would finish.
  if (event instanceof CustomEvent) return;
  event.stopImmediatePropagation();
  requests.push(event.target as HTMLScriptElement);
};
// Load events don't bubble, but capturing at the document still sees them before the script's own
// listeners do.
document.addEventListener('load', hold, true);

let languages: typeof import('./languages');

beforeEach(async () => {
  requests.length = 0;
  document.head.replaceChildren();
  // The module remembers the merged bundles, so each test needs a fresh copy.
  vi.resetModules();
  languages = await import('./languages');
  // Each bundle enters its own name as the country's, which shows whose list was set last.
  const bundle = (name: string, texts: Parameters<typeof languages.populate>[1]) => () => {
    languages.populate(state.keys, texts);
    languages.setCountries([['CH', name]]);
  };
  Object.assign(window, {
    populate_en: bundle('en', { a: { value: 'a', args: 0 }, b: { value: 'b', args: 0 } }),
    populate_pt: bundle('pt', { a: 'a pt', b: 'b pt', stranger: 'ignored' }),
    populate_pt_BR: bundle('pt_BR', { b: 'b pt_BR' }),
    populate_de: bundle('de', { a: 'a de' }),
  });
});

const urls = () => requests.map((script) => script.getAttribute('src'));
const load = (failed = false) => {
  const url = urls()[0];
  requests.shift()?.dispatchEvent(new CustomEvent(failed ? 'error' : 'load'));
  return url;
};
const texts = () => Object.fromEntries(Object.entries(state.keys).map(([key, { value }]) => [key, value]));

it('merges English, the language and the locale in this order, and fetches each once', () => {
  const onFinish = vi.fn();
  languages.setupLanguage('pt_BR', onFinish);
  expect([load(), load(), load()]).toEqual(
    ['en', 'pt', 'pt_BR'].map((name) => `translation/keys_${name}.js`),
  );
  expect(texts()).toEqual({ a: 'a pt', b: 'b pt_BR' });
  expect(state.countries).toEqual([{ code: 'CH', name: 'pt_BR' }]);
  languages.setupLanguage('pt_BR', onFinish);
  expect(requests).toHaveLength(0);
  expect(onFinish).toHaveBeenCalledTimes(2);
});

it('keeps the English texts if a bundle is missing, and loads nothing for a locale without a bundle', () => {
  const onFinish = vi.fn();
  languages.setupLanguage('de_AT', onFinish);
  load();
  load(true);
  expect(onFinish).toHaveBeenCalledOnce();
  expect(texts()).toEqual({ a: 'a', b: 'b' });
  // Only "en" has a bundle here, and since the German one failed, "en" is also all that is merged.
  // The callback thus runs at once.
  languages.setupLanguage('../evil', onFinish);
  expect(requests).toHaveLength(0);
  expect(onFinish).toHaveBeenCalledTimes(2);
});

it('finds the bundle of every language', () => {
  const files = readdirSync('www/translation').map((file) => `translation/${file}`);
  const loaded: unknown[] = [];
  for (const file of files) {
    languages.setupLanguage(/keys_(.+)\.js/.exec(file)?.[1]);
    while (requests.length > 0) loaded.push(load());
  }
  // Comparing whole lists also proves that no bundle, not even the shared English one, was
  // requested twice.
  expect(loaded.sort()).toEqual(files.sort());
});

it('lets the newest of two changes win, and calls back for both', () => {
  const finished: string[] = [];
  languages.setupLanguage('pt', () => finished.push('pt'));
  load();
  languages.setupLanguage('de', () => finished.push('de'));
  expect(urls()).toEqual(['translation/keys_pt.js', 'translation/keys_de.js']);
  // Now German ends first and is merged. Portuguese ends later, but its setup is no longer the
  // newest, so its texts are dropped and only its callback runs.
  requests.reverse();
  load();
  load();
  expect(texts()).toEqual({ a: 'a de', b: 'b' });
  expect(finished.sort()).toEqual(['de', 'pt']);
});

it('waits for a bundle that is still being loaded', () => {
  const onFinish = vi.fn();
  languages.setupLanguage('en');
  languages.setupLanguage('en', onFinish);
  expect(requests).toHaveLength(1);
  expect(onFinish).not.toHaveBeenCalled();
  load();
  expect(onFinish).toHaveBeenCalledOnce();
  expect(texts()).toEqual({ a: 'a', b: 'b' });
});

// A language in an Android user agent goes first, cut to two letters. Otherwise only the first
// hyphen of the reported language is replaced, hence "zh_Hant-TW".
it.each([
  ['Mozilla/5.0 (Linux; U; Android 4.4; pt-BR; Phone) Mobile', 'en-GB', 'pt'],
  ['Mozilla/5.0 (Linux; Android 10; K)', 'de-AT', 'de_AT'],
  ['Mozilla/5.0', 'zh-Hant-TW', 'zh_Hant-TW'],
  ['Mozilla/5.0', '', 'en'],
])('reads the locale of %s with %s', (userAgent, language, expected) => {
  vi.stubGlobal('navigator', { userAgent, language });
  expect(languages.getBrowserLanguage()).toBe(expected);
  vi.unstubAllGlobals();
});
