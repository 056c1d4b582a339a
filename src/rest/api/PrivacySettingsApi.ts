import { operations } from './operations';

export const PrivacySettingsApi = operations('PrivacySettingsApi', {
  requestDataRemoval: { send: 'POST /request-data-removal' },
});
