import { object, text } from './kinds';
import { operations } from './operations';

export const AccountVisibilityApi = operations('AccountVisibilityApi', {
  getUserAccountVisibilityData: {
    send: 'GET /{user}/account-visibility',
    query: { fields: [text] },
    result: object,
  },
  saveUserAccountVisibility: {
    send: 'PUT /{user}/account-visibility',
    body: { saveUserAccountVisibilityAsVisibleParams: object<{ accounts: readonly string[] }> },
  },
});
