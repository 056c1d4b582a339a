/*
 * Checks how `Parameters` stores values as texts, names enum constants, and treats texts from a
 * link differently from those that a page has set.
 */
import { expect, it } from 'vitest';
import { SendMediumEnum } from '@/rest/model/enums';
import { PageNotAvailableException } from '@/rest/model/errors/exceptions';
import { Parameters } from './Parameters';

it('holds lists of texts in the order of their keys', () => {
  const parameters = Parameters.copyOf(
    new Map([
      ['id', [10, null]],
      ['q', ['a b', ' ']],
    ]),
  );
  // The null constant is skipped but the key is still stored with an empty list, so `has` and
  // `getList` disagree.
  parameters.setEnums('scope', SendMediumEnum, null);
  expect(parameters.has('scope')).toBe(true);
  expect(parameters.getList('scope')).toBeNull();
  expect(parameters.toQueryString()).toBe('id=10&q=a%20b');

  // Without texts nothing is replaced, so `true` is appended to the `10` that is already there.
  parameters.set('id');
  parameters.addAll('id', [true]);
  expect(parameters.getList('id')).toEqual(['10', 'true']);
  // `set` keeps the null, which `getString` then finds first; the query string skips it.
  parameters.set('id', null, 'x');
  expect(parameters.getString('id')).toBeNull();
  expect(parameters.toQueryString()).toBe('id=x&q=a%20b');
});

it('stores constants by name, as links do', () => {
  const parameters = new Parameters();
  parameters.setEnums('scope', SendMediumEnum, SendMediumEnum.SMS);
  expect(parameters.getString('scope')).toBe('SMS');
  expect(parameters.getScope(SendMediumEnum)).toBe(SendMediumEnum.SMS);
  parameters.set('scope', 'sms');
  expect(() => parameters.getScope(SendMediumEnum)).toThrow('sms');
  parameters.remove('scope');
  expect(() => parameters.getScope(SendMediumEnum)).toThrow('The parameter scope is required');
});

it('lets a link make harmless choices, but neither set flags of pages nor use unknown names of an enum', () => {
  const link = Parameters.ofLink([
    ['wizard', 'true'],
    ['username', 'Ben'],
    ['scope', 'sms'],
  ]);
  // A copy must remember which keys came from the link, or a forged flag would count after
  // copying.
  const copy = link.copy();
  for (const parameters of [link, copy]) {
    expect(parameters.getBoolean('wizard')).toBe(false);
    expect(parameters.getChoice('wizard')).toBe(true);
    expect(parameters.getTextOfPage('username')).toBe('');
    expect(() => parameters.getScope(SendMediumEnum)).toThrow(PageNotAvailableException);
    parameters.remove('scope');
    expect(() => parameters.getScope(SendMediumEnum)).toThrow(PageNotAvailableException);
  }
  // A value set by the application clears the link's mark on that key, so the flag counts now.
  copy.setValue('wizard', true);
  expect(copy.getBoolean('wizard')).toBe(true);
});
