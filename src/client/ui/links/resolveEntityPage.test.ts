/*
 * Checks which page a notification leads to: the type of the entity goes before the type of the
 * notification.
 */
import { expect, it } from 'vitest';
import { resolveEntityPage } from './resolveEntityPage';

// Upper and lower case count, so "TRANSFER" finds nothing.
it.each([
  ['9', 'voucherTransaction', null, 'VOUCHER_TRANSACTION'],
  ['9', 'passwordType', null, 'USER_CONFIGURATION'],
  ['9', 'adQuestion', 'adQuestionCreated', 'AD_QUESTION_DETAILS'],
  ['9', null, 'adQuestionCreated', 'VIEW_AD'],
  ['9', 'systemAlert', 'systemAlert', undefined],
  ['9', 'TRANSFER', null, undefined],
  [' ', 'transfer', null, undefined],
])('entity "%s" of type %s, in a notification of type %s, opens %s', (id, entityType, type, anchor) => {
  expect(resolveEntityPage(id, entityType, type)?.anchor).toBe(anchor);
});
