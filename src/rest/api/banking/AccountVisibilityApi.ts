import { object } from '@/rest/api/kinds';
import { operations } from '@/rest/api/operations';
import type { AccountVisibilityData } from '@/rest/model/banking/Account';

export const AccountVisibilityApi = operations('AccountVisibilityApi', {
  getUserAccountVisibilityData: {
    send: 'GET /{user}/account-visibility',
    result: object<AccountVisibilityData>,
  },
  saveUserAccountVisibility: {
    send: 'PUT /{user}/account-visibility',
    body: { saveUserAccountVisibilityAsVisibleParams: object<{ accounts: readonly string[] }> },
  },
});
