/*
 * Checks how entities are compared, found by key and named in request paths. The three comparisons
 * treat missing identifiers differently, so each pair goes through all of them.
 */
import { expect, it, test } from 'vitest';
import { EntityHelper } from './EntityHelper';

const { areSame, haveSameId, areEquals } = EntityHelper;

// A blank id counts as missing: in the third pair, areEquals falls back to the name "a" on both
// sides. Two empty entities are equal only for areEquals, which compares null with null.
it.each([
  // one, other, and what areSame, haveSameId and areEquals return for them
  [{ id: '1', internalName: 'a' }, { id: '1', internalName: 'b' }, true, true, true],
  [{ id: '1', internalName: 'a' }, { id: '2', internalName: 'a' }, true, false, false],
  [{ id: ' ', internalName: 'a' }, { internalName: 'a' }, true, false, true],
  [{}, {}, false, false, true],
  [{}, null, false, false, false],
  [null, undefined, true, true, true],
])('compares %j with %j', (one, other, same, sameId, equal) => {
  expect([areSame(one, other), haveSameId(one, other), areEquals(one, other)]).toEqual([same, sameId, equal]);
});

test('a key names an entity by id or name', () => {
  const type = { id: '7', internalName: 'voucherType' };
  expect(EntityHelper.matches('config.voucherType', type)).toBe(false);
  expect(EntityHelper.matches('config.voucherType', type, true)).toBe(true);
  // A blank key matches nothing, not even an identical id.
  expect(EntityHelper.matches(' ', { id: ' ' })).toBe(false);
  // The result follows the order of the entities, not of the keys.
  expect(EntityHelper.filterByKeys([{ id: '1' }, type, { id: '2' }], ['2', 'voucherType'])).toEqual([
    type,
    { id: '2' },
  ]);
});

// A numeric principal loses its sign and gets an apostrophe only if it has no type.
it.each([
  [{ id: '15', locator: 'x' }, '15'],
  [{ locator: '9', locatorPrincipal: { value: 'card' } }, 'card:9'],
  [{ locator: '9' }, '9'],
  [{ principal: '+12' }, "'12"],
  [{ principal: '-123' }, "'123"],
  [{ principal: '12a' }, '12a'],
  [{ principal: '+123', principalType: 'mobilePhone' }, 'mobilePhone:+123'],
  [{ principal: ' ', principalType: 'username' }, null],
  [null, null],
])('identifies the user %j in request paths', (user, key) => {
  expect(EntityHelper.getUserKey(user)).toBe(key);
});
