import { object, required, text } from '@/rest/api/kinds';
import { operations } from '@/rest/api/operations';
import type { ActivationResult } from '@/rest/model/access/DeviceActivation';

/** For servers older than 4.13. */
export const DevicesApi = operations('DevicesApi', {
  deviceActivation: {
    send: 'POST /devices/activate',
    query: { code: required(text) },
    once: true,
    result: object<ActivationResult>,
    has: ['key'],
  },
});
