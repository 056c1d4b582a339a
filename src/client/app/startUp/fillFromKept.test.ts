/*
 * Checks when translations survive fillFromKept, both if only the phone has them and if only the
 * answer has them.
 */
import { expect, it } from 'vitest';
import type { GuestData } from '@/rest/model/common/MobileData';
import { fillFromKept } from './fillFromKept';

const translations = { translations: { 'UI.yes': 'Aye' } };

// Version 4.17 counts as newer than 4.7 and the limit of 4.8, although it is smaller when read as
// a decimal.
it.each([
  ['keeps', '4.17', false, translations],
  ['drops', '4.7', false, undefined],
  ['drops', '4.17', true, undefined],
])('%s the texts of a server %s (only built-in texts: %s)', (_, tesmarVersion, isBuiltinOnly, expected) => {
  Object.assign(window, { options: { useOnlyBuiltinTranslations: isBuiltinOnly } });
  const filled = fillFromKept<GuestData>({ tesmarVersion }, 'guestData', { translations });
  const sent = fillFromKept({ tesmarVersion, translations }, 'guestData', null);
  expect([filled.translations, sent.translations]).toEqual([expected, expected]);
});
