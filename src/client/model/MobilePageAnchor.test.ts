/*
 * Pins down how commands of links and names in notifications resolve to pages, including names
 * that lead nowhere.
 */
import { describe, expect, it } from 'vitest';
import { findByNotificationType, resolveCommand } from './MobilePageAnchor';

describe('MobilePageAnchor', () => {
  // `PAY` finds nothing because the upper-case fallback compares anchor names only, not the listed
  // commands. `constructor` guards against a lookup that reaches inherited properties.
  it.each([
    ['accountDetails', ['ACCOUNT_DETAILS']],
    ['history', ['ACCOUNT_DETAILS']],
    ['account_details', ['ACCOUNT_DETAILS']],
    ['AccountDetails', []],
    ['pay', ['MAKE_PAYMENT']],
    ['PAY', []],
    ['accounts', ['ACCOUNTS']],
    ['identityProviderLogin', ['CONFIRM_OPERATION', 'LOGIN', 'QUICK_PAYMENT']],
    [' \t', []],
    ['constructor', []],
  ])('the command %j names %j', (command, anchors) => {
    expect(resolveCommand(command)).toEqual(anchors);
  });

  it.each([
    ['transfer', 'TRANSFER_DETAILS'],
    ['TRANSACTION', 'TRANSACTION_DETAILS'],
    ['AD_QUESTION', 'AD_QUESTION_DETAILS'],
    ['AD_QUESTION_CREATED', 'VIEW_AD'],
    ['PASSWORD_TYPE', 'USER_CONFIGURATION'],
    ['PAYMENT_PERFORMED', null],
  ])('a notification of %j leads to %j', (name, anchor) => {
    expect(findByNotificationType(name)).toBe(anchor);
  });
});
