import { packageAddress } from './files';
import type { TranslationEntry } from './HostLibrary';
import { loadScript } from './scripts';
import { state } from './state';

/** The bundles in the folder "translation", as the build found them. A locale without a bundle gets the English texts. */
declare const BUNDLES: readonly string[];

type Entries = Record<string, TranslationEntry>;
type BundleTable = Readonly<Record<string, string | TranslationEntry>>;

let newestSetup = 0;
/** The names of the bundles that are merged into the texts so far. */
let merged: string[] = [];

/** The device's locale, such as "pt_BR". */
export function getBrowserLanguage(): string {
  const inUserAgent = /android.*\W(\w\w)-\w\w\W/i.exec(navigator.userAgent)?.[1];
  if (inUserAgent) return inUserAgent;
  const device = navigator as Navigator &
    Record<'browserLanguage' | 'systemLanguage' | 'userLanguage', string>;
  const reported = device.browserLanguage || device.language || device.systemLanguage || device.userLanguage;
  return (reported || 'en').replace('-', '_');
}

/** The bundles of a locale, from general to specific: "en", "pt" and "pt_BR" for "pt_BR". */
function bundlesOf(locale: string): string[] {
  return [...new Set(['en', locale.slice(0, 2), locale])].filter((name) => BUNDLES.includes(name));
}

function loadBundle(name: string, onEnd: (failed: boolean) => void): void {
  loadScript(packageAddress(`translation/keys_${name}.js`), `${name}Lang`, onEnd);
}

/** Loads the bundles of the device's language early, while the application is still starting. */
export function fetchBundles(): void {
  for (const name of bundlesOf(getBrowserLanguage())) loadBundle(name, () => {});
}

/** Merges the texts of English, the language ("pt") and the locale ("pt_BR"). Later ones replace earlier ones. */
export function setupLanguage(locale?: string | null, onFinish?: (() => void) | null): void {
  const wanted: unknown = locale ?? getBrowserLanguage();
  if (typeof wanted !== 'string') {
    onFinish?.();
    return;
  }
  newestSetup += 1;
  const setup = newestSetup;
  const names = bundlesOf(wanted);
  const tag = wanted.replace('_', '-');
  // Setting `lang` makes the browser restyle the whole page, even if the value stays the same.
  if (document.documentElement.lang !== tag) document.documentElement.lang = tag;
  // Often the texts of this locale are merged already: the start merges those of the phone's language, and the server
  // mostly asks for the same language.
  if (names.join() === merged.join()) {
    onFinish?.();
    return;
  }
  state.keys = {};
  merged = [];

  const next = () => {
    const name = names.shift();
    // Stop, too, if the language was changed again meanwhile.
    if (name === undefined || setup !== newestSetup) {
      onFinish?.();
      return;
    }
    loadBundle(name, (failed) => {
      if (!failed && setup === newestSetup) runBundle(name);
      next();
    });
  };
  next();
}

/** Runs a loaded bundle: its only function passes its texts and countries to the two functions below. */
function runBundle(name: string): void {
  const run = (window as unknown as Record<string, unknown>)[`populate_${name}`];
  if (typeof run === 'function') run();
  merged.push(name);
}

/** The English bundle adds whole entries. The other bundles only replace the texts of these. */
export function populate(target: Entries, table?: BundleTable | null): void {
  for (const key in table) {
    const text = table[key];
    if (typeof text === 'object') target[key] = text;
    else if (text !== undefined && target[key]) target[key].value = text;
  }
}

export function setCountries(list: readonly (readonly [code: string, name: string])[]): void {
  state.countries = list.map(([code, name]) => ({ code, name }));
}
