/*
 * Pins down how list and map views convert JSON elements, check indexes and write through to the
 * array or object they wrap.
 */
import { expect, it } from 'vitest';
import { BaseJsList, JsByteList, JsIntegerList } from './JsList';
import { JsStringListMap } from './JsMap';

it('cuts numbers, and reads texts strictly', () => {
  expect([...JsIntegerList([7.9, 3e9, '-12', null])]).toEqual([7, 2147483647, -12, null]);
  // A number wraps to eight signed bits, 200 - 256 = -56, whereas the text '128' below throws.
  expect([...JsByteList([200, '-128'])]).toEqual([-56, -128]);
  expect(() => JsIntegerList(['7.9'])[0]).toThrow();
  expect(() => JsByteList(['128'])[0]).toThrow();
});

it('checks an index before it changes anything', () => {
  const array = [1, 2, 3];
  const list = JsIntegerList(array);
  expect(() => BaseJsList.getAtIndex(list, 3)).toThrow('3. Size: 3');
  expect(() => BaseJsList.removeAtIndex(list, -1)).toThrow('-1. Size: 3');
  // Index 3 equals the size, which is allowed here and appends.
  BaseJsList.addAtIndex(list, 3, 4);
  expect(BaseJsList.setAtIndex(list, 0, 9)).toBe(1);
  expect(array).toEqual([9, 2, 3, 4]);
});

it("writes into the map's own object, under trimmed names", () => {
  const members = { a: [1] };
  const map = JsStringListMap(members);
  map.put(' b ', ['x']);
  // The name is trimmed to 'a', null removes that entry, and the old [1] comes back as texts.
  expect(map.put('a ', null)).toEqual(['1']);
  expect(members).toEqual({ b: ['x'] });
  expect(() => map.get(' ')).toThrow('null key not supported');
});
