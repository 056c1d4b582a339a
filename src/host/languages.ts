import type { TranslationEntry } from './HostLibrary';
import { loadScript } from './scripts';
import { state } from './state';

/** The bundles in the folder "translation": a locale loads a script only when it names one of them. */
const BUNDLES = new Set(
  (
    'af ar az ca cs de de_CH el en es et eu fr he ht hu in it iw ja km lt lv ms nl no pl pt pt_BR ro ru sk sl sr ' +
    'sr_Cyrl sv sw th tr uk ur_PK vi zh'
  ).split(' '),
);

type Entries = Record<string, TranslationEntry>;
type BundleTable = Readonly<Record<string, string | TranslationEntry>>;

let newestSetup = 0;
/** The bundles that the texts are made of so far. */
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

/** The most particular last. */
function bundlesOf(locale: string): string[] {
  return [...new Set(['en', locale.slice(0, 2), locale])].filter((name) => BUNDLES.has(name));
}

function loadBundle(name: string, onEnd: (failed: boolean) => void): void {
  loadScript(`translation/keys_${name}.js`, `${name}Lang`, onEnd);
}

/** Loads the device's bundles ahead, while the start has other work. */
export function fetchBundles(): void {
  for (const name of bundlesOf(getBrowserLanguage())) loadBundle(name, () => {});
}

/** Merges English, the language and the whole locale into the texts, each over the one before. */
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
  // Setting it restyles the whole page, also when it is the same.
  if (document.documentElement.lang !== tag) document.documentElement.lang = tag;
  // Mostly the server's language is the phone's.
  if (names.join() === merged.join()) {
    onFinish?.();
    return;
  }
  state.keys = {};
  merged = [];

  const next = () => {
    const name = names.shift();
    // A newer change of language owns the texts by now.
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

/** A bundle defines one function, which hands its texts and its countries to the two functions below. */
function runBundle(name: string): void {
  const run = (window as unknown as Record<string, unknown>)[`populate_${name}`];
  if (typeof run === 'function') run();
  merged.push(name);
}

/** Only the English bundle brings entries: the others replace texts. */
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
