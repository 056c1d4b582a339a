/*
 * Checks that one filter gives the same text as reviver and as replacer.
 */
import { expect, it } from 'vitest';
import { withoutNull } from './withoutNull';

it('leaves out properties that are null, but no elements of a list', () => {
  // The text "null", 0, "" and false must survive, since they aren't null.
  const text = '{"a":null,"b":{"c":null,"d":0,"e":"null"},"f":[null,{"g":null},""],"h":false}';
  const left = '{"b":{"d":0,"e":"null"},"f":[null,{},""],"h":false}';
  expect(JSON.stringify(JSON.parse(text, withoutNull))).toBe(left);
  expect(JSON.stringify(JSON.parse(text), withoutNull)).toBe(left);
});
