// @vitest-environment node
import { readdirSync, readFileSync } from 'node:fs';
import { describe, expect, test } from 'vitest';
import { bundleFile, readBundle } from '../keys.mjs';
import { FORMS } from './forms';

const english = readBundle();
const DEMO_ADDRESS = 'http://localhost:8080';

/** Texts that quote the label of a button, each with the key of that label. */
const NAMED_BUTTONS: Readonly<Record<string, string>> = {
  'MARKETPLACE.cartEmpty': 'MARKETPLACE.searchAds',
  'MARKETPLACE.currentCartEmpty': 'MARKETPLACE.searchAds',
  'PHONES.verifyHint': 'PHONES.sendVerificationCode',
};

/** The names of payments in notices. */
const NAMES = ['PAYMENTS.amountFrom', 'PAYMENTS.amountTo'];

/** The placeholders, tags and line breaks of a text, sorted because each language places them differently. */
function structureOf(text: string): string {
  // The sort is by code units, so line breaks come before tags and tags before placeholders.
  // Departures in FORMS must be written in that order, as in '\n{0}{1}'.
  return Array.from(text.matchAll(/\{\d+\}|<\/?[a-z][^>]*>|\n/g), ([part]) => part)
    .sort()
    .join('');
}

test('every bundle has an entry in FORMS', () => {
  // Both directions count: a bundle without an entry fails, and so does an entry without a bundle.
  const files = ['en', ...Object.keys(FORMS)].map((locale) => `keys_${locale}.js`);
  expect(readdirSync('www/translation').sort()).toEqual(files.sort());
});

describe.each(Object.entries(FORMS))('%s', (locale, { covers, lacks = [], letters, departures = {} }) => {
  const { texts, countries } = readBundle(locale);
  // The lookahead lets the allowed letters pass, then the class catches any other letter, marks of
  // writing direction and the replacement character. Capitals follow their small letters through
  // the i flag: with 'äöüß', "Ä" passes and "é" is caught.
  const foreignLetter = new RegExp(`(?![a-z${letters}])[\\p{L}\\u200e\\u200f\\u202a-\\u202e\\ufffd]`, 'iu');

  function faultOf(key: string, text: unknown): string | undefined {
    // Without this check nobody would notice a mistyped key: its text is ignored.
    const source = english.texts[key]?.value;
    if (source === undefined) return 'is no English key';
    if (typeof text !== 'string') return 'must be the text alone, without its arguments';
    if (text === '' || text.trim() !== text) return 'is empty or begins or ends with white space';
    // An empty departure still counts, since ?? falls back to the English structure only if the
    // key has no entry: '' demands a text without placeholders, tags and line breaks.
    const structure = departures[key] ?? structureOf(source);
    if (structureOf(text) !== structure) return `holds "${structureOf(text)}" in place of "${structure}"`;
    if (source.includes(DEMO_ADDRESS) && !text.includes(DEMO_ADDRESS)) return 'lacks the address';
    if (NAMES.includes(key) && !text.startsWith('{0}')) return "doesn't begin with the amount";
    const button = texts[NAMED_BUTTONS[key] ?? ''];
    // Applies only if the bundle has the label itself and the text contains a quotation mark.
    if (button && /["“„«「]/.test(text) && !text.includes(String(button))) return `doesn't name ${button}`;
    const [letter] = foreignLetter.exec(text) ?? [];
    return letter && `holds the foreign letter ${letter}`;
  }

  test('holds its texts, each once and with the placeholders and tags of the English one', () => {
    // Repeated keys show only in the raw file, as the parsed texts hold each key once. The filter
    // keeps every occurrence after the first.
    const written = readFileSync(bundleFile(locale), 'utf8').match(/^ {4}"[^"]+": /gm) ?? [];
    expect(written.filter((key, index) => written.indexOf(key) !== index)).toEqual([]);
    const faults = Object.entries(texts).flatMap(([key, text]) => {
      const fault = faultOf(key, text);
      return fault ? [`${key} ${fault}`] : [];
    });
    expect(faults).toEqual([]);
  });

  test.runIf(covers)('lacks no text of the language that it covers', () => {
    const missing = Object.keys(readBundle(covers).texts).filter((key) => !(key in texts));
    // The lists must match exactly, so a key has to leave lacks once its text is added, and lacks
    // must be written in sorted order.
    expect(missing.sort(), `texts that ${covers} has`).toEqual(lacks);
  });

  test('names all countries, in the order of their names', () => {
    const names = countries.map(([, name]) => name);
    // The set drops repeated names, so a duplicate makes the lists differ in length.
    expect(names).toEqual([...new Set(names)].sort());
    expect(countries.map(([code]) => code).sort()).toEqual(english.countries.map(([code]) => code).sort());
  });
});
