import { object, required, text } from '@/rest/api/kinds';
import { operations } from '@/rest/api/operations';

export const IdentityProvidersApi = operations('IdentityProvidersApi', {
  prepareIdentityProviderLogin: {
    send: 'POST /identity-providers/{identityProvider}/login',
    query: { userAgentId: text, callbackPopupDomain: text },
    result: object<{ url?: string }>,
  },
  prepareIdentityProviderRegistration: {
    send: 'POST /identity-providers/{identityProvider}/register',
    query: { group: required(text), userAgentId: text, callbackPopupDomain: text },
    result: object<{ url?: string }>,
  },
  prepareIdentityProviderWizard: {
    send: 'POST /identity-providers/{identityProvider}/wizard',
    query: { key: required(text) },
    result: object<{ url?: string }>,
  },
});
