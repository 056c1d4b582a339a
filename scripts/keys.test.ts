// @vitest-environment node
import { readFileSync } from 'node:fs';
import { expect, test } from 'vitest';
import { placeholders, readBundle } from './keys.mjs';

/**
 * The raw file is read beside the parsed bundle, because an object holds a repeated key only once.
 */
const source = readFileSync('www/translation/keys_en.js', 'utf8');
const { texts, countries } = readBundle();

function faultOf(value: string, args: number): string | undefined {
  if (value.trim() !== value || value === '') return 'is empty or begins or ends with white space';
  // Without a match the length is undefined, so args of 0 becomes undefined too: "{0} of {1}"
  // needs 2, a plain text 0.
  if (value.match(/\{\d+\}/g)?.length !== (args || undefined))
    return 'has another number of placeholders than args';
  // Numbers must equal their positions: [0, 2] fails at index 1.
  if (placeholders(value).some((number, index) => number !== index)) return 'skips a placeholder';
  const open: string[] = [];
  for (const [, end, tag] of value.matchAll(/<(\/?)(\w+)[^>]*>/g)) {
    if (tag === 'br') continue;
    // The stack holds the tags still open, and a closing tag must match the innermost: an i opened
    // inside b has to close first. An opening tag passes, since push returns the new length, which
    // is never 0.
    if (end ? open.pop() !== tag : !open.push(tag ?? '')) return `has a stray </${tag}>`;
  }
  return open.length ? `leaves <${open}> open` : undefined;
}

test('every text has matching placeholders and tags, and no white space around it', () => {
  const faults = Object.entries(texts).flatMap(([name, { value, args }]) => {
    const fault = faultOf(value, args);
    return fault ? [`${name} ${fault}`] : [];
  });
  expect(faults).toEqual([]);
});

test('the texts stand in the order of their keys, each once', () => {
  const names = Array.from(source.matchAll(/^ {4}"([^"]+)": \{/gm), (match) => match[1]);
  expect(names).toEqual(Object.keys(texts).sort());
});

test('the countries are sorted by name, each once', () => {
  const names = countries.map(([, name]) => name);
  expect(names).toEqual([...names].sort());
  expect(new Set(countries.map(([code]) => code)).size).toBe(countries.length);
});
