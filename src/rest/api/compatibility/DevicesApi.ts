import { object, required, text } from '@/rest/api/kinds';
import { operations } from '@/rest/api/operations';

/** For servers older than 4.13. */
export const DevicesApi = operations('DevicesApi', {
  deviceActivation: { send: 'POST /devices/activate', query: { code: required(text) }, result: object },
});
