/*
 * Declares the calls that read and save which accounts of a user are visible. Saving sends a list
 * of texts for the accounts and declares no result.
 */
import type { AccountVisibilityData } from '@/rest/model/banking/Account';
import { object, text } from './kinds';
import { operations } from './operations';

export const AccountVisibilityApi = operations('AccountVisibilityApi', {
  getUserAccountVisibilityData: {
    send: 'GET /{user}/account-visibility',
    query: { fields: [text] },
    result: object<AccountVisibilityData>,
  },
  saveUserAccountVisibility: {
    send: 'PUT /{user}/account-visibility',
    body: { saveUserAccountVisibilityAsVisibleParams: object<{ accounts: readonly string[] }> },
  },
});
