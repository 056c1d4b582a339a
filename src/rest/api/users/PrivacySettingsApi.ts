/*
 * Declares one POST request without parameters, body or result.
 */
import { operations } from '@/rest/api/operations';

export const PrivacySettingsApi = operations('PrivacySettingsApi', {
  requestDataRemoval: { send: 'POST /request-data-removal', once: true },
});
