import { describe, expect, it } from 'vitest';
import { ReferenceLevelEnum } from '@/rest/model/enums';
import { Decimal } from '@/utils/Decimal';
import { DateTime } from './DateTime';
import { JSONUtils, JsonHelper, type JsonObject } from './JsonHelper';

describe('JsonHelper', () => {
  it.each([
    ['getString', 12, '12'],
    ['getString', 12.5, '12.5'],
    ['getString', false, 'false'],
    ['getBoolean', 'TRUE', true],
    ['getBoolean', ' true', false],
    ['getBoolean', 1, false],
    ['getBoolean', ' ', null],
    ['getInteger', '12.7', 12],
    ['getInteger', -12.7, -12],
    ['getInteger', '12abc', 0],
    ['getInteger', true, 1],
    ['getInteger', 3e9, 2147483647],
    ['getInteger', '-3e9', -2147483648],
    ['getDateTime', '2024-13-01', null],
    ['getDouble', 'abc', null],
    ['getDouble', '', 0],
    ['getDouble', '1e3', 1000],
  ] as const)('%s reads %j as %j', (getter, value, expected) => {
    expect(JsonHelper[getter]({ value }, 'value')).toBe(expected);
  });

  it('reads a missing member, null and a missing object as absent', () => {
    const reads = (object: { value?: null } | null) => [
      JsonHelper.getString(object, 'value'),
      JsonHelper.getBoolean(object, 'value'),
      JsonHelper.getInteger(object, 'value'),
      JsonHelper.getDouble(object, 'value'),
      JsonHelper.getBigDecimal(object, 'value'),
      JsonHelper.getDateTime(object, 'value'),
      JsonHelper.getObject(object, 'value'),
      JsonHelper.getEnum(object, ReferenceLevelEnum, 'value'),
      JsonHelper.getEnumList(object, ReferenceLevelEnum, 'value'),
      JsonHelper.getStringList(object, 'value'),
    ];
    for (const object of [null, {}, { value: null }]) expect(new Set(reads(object))).toEqual(new Set([null]));
  });

  it('reads decimals exactly and refuses other texts', () => {
    expect(JsonHelper.getBigDecimal({ amount: '12.50' }, 'amount')?.toString()).toBe('12.50');
    expect(() => JsonHelper.getBigDecimal({ amount: '12,50' }, 'amount')).toThrow();
  });

  it('reads only the exact JSON text of a constant', () => {
    const read = (level: string) => JsonHelper.getEnum({ level }, ReferenceLevelEnum, 'level');
    expect(['veryGood', 'VERY_GOOD', 'verygood'].map(read)).toEqual([
      ReferenceLevelEnum.VERY_GOOD,
      null,
      null,
    ]);
  });

  it('removes a member without value, but writes null for a date', () => {
    const object: JsonObject = { flag: true, amount: '1', level: 'good', names: ['a'], date: '2024-01-05' };
    JsonHelper.setBoolean(object, 'flag', null);
    JsonHelper.setBigDecimal(object, 'amount', null);
    JsonHelper.setEnum(object, ReferenceLevelEnum, 'level', null);
    JsonHelper.setStringList(object, 'names', null);
    JsonHelper.setDateTime(object, 'date', null);
    expect(object).toEqual({ date: null });
  });

  it('writes decimals without exponent, but with it in lists', () => {
    const thousand = Decimal.parse('1E+3');
    const object: JsonObject = {};
    JsonHelper.setBigDecimal(object, 'amount', thousand);
    JsonHelper.setBigDecimalList(object, 'amounts', [thousand, Decimal.parse('12.50'), null]);
    expect(object).toEqual({ amount: '1000', amounts: ['1E+3', '12.50', null] });
  });

  it('trims the names of a map and refuses a blank one', () => {
    const object: JsonObject = {};
    JsonHelper.setStringMap(object, 'texts', { ' a ': '1', b: null });
    expect(object).toEqual({ texts: { a: '1' } });
    expect(() => JsonHelper.setStringMap(object, 'texts', { ' ': '1' })).toThrow('null key not supported');
  });

  describe('lists', () => {
    it('are the member itself: changes go both ways and into the object that gets the list', () => {
      const from = { levels: ['good', 'excellent'] };
      const to: JsonObject = {};
      const levels = JsonHelper.getEnumList(from, ReferenceLevelEnum, 'levels');
      expect(levels).toEqual([ReferenceLevelEnum.GOOD, null]);

      JsonHelper.setEnumList(to, ReferenceLevelEnum, 'levels', levels);
      levels?.push(ReferenceLevelEnum.BAD);
      from.levels.push('veryBad');
      expect(to).toEqual({ levels: ['good', 'excellent', 'bad', 'veryBad'] });
      expect(levels?.includes(ReferenceLevelEnum.VERY_BAD)).toBe(true);
    });

    it('convert each element when it is read or written', () => {
      const object: JsonObject = { dates: ['2024-01-05', ' ', null], names: [1, 'b'] };
      const dates = JsonHelper.getDateTimeList(object, 'dates');
      expect(dates?.map((date) => date?.day ?? null)).toEqual([5, null, null]);
      dates?.splice(1, 2, new DateTime(2024, 1, 29));
      expect(object.dates).toEqual(['2024-01-05', '2024-02-29T00:00:00.000']);
      expect(JsonHelper.getStringList(object, 'names')).toEqual(['1', 'b']);
    });
  });
});

describe('JSONUtils', () => {
  it.each([null, '', ' \n', '{bad'])('parses %j as the fallback', (text) => {
    expect(JSONUtils.parse(text, 'fallback')).toBe('fallback');
  });

  it('writes texts for the device plugin with a blank after each comma', () => {
    expect(JSONUtils.toJson({ title: 'a,b', text: 1 })).toBe('{"title":"a,b", "text":1}');
  });
});
