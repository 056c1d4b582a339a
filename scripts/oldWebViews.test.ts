// @vitest-environment node
import { readdirSync, readFileSync } from 'node:fs';
import { expect, test } from 'vitest';

/**
 * What old web views lack and no other check reports: the compiler accepts it because Node.js has it, the journeys'
 * browser has it too, and the build adds no replacement.
 */
const TOO_NEW =
  /\.(at|findLast|findLastIndex|toSorted|toReversed)\(|structuredClone|Object\.hasOwn\(|\(\?<[=!]/;

test('the package uses nothing that an iPhone before iOS 15.4 lacks', () => {
  const shipped = readdirSync('src', { recursive: true, encoding: 'utf8' }).filter(
    (name) => name.endsWith('.ts') && !/\.test\.ts$|testing/.test(name),
  );
  expect(shipped.filter((name) => TOO_NEW.test(readFileSync(`src/${name}`, 'utf8')))).toEqual([]);
});
