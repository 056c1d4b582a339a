import { object, text } from '@/rest/api/kinds';
import { operations } from '@/rest/api/operations';
import type { DeviceConfirmation } from '@/rest/model/access/DeviceConfirmation';
import type { DeviceActionEnum, DeviceConfirmationTypeEnum } from '@/rest/model/enums';

export interface CreateDeviceConfirmation {
  readonly deviceId: string | null;
  readonly deviceAction: DeviceActionEnum;
  readonly type: DeviceConfirmationTypeEnum;
}

export const DeviceConfirmationsApi = operations('DeviceConfirmationsApi', {
  approveDeviceConfirmation: {
    send: 'POST /device-confirmations/{id}/approve',
    body: { deviceConfirmationActionParams: object<{ deviceId: string; hmac: string }> },
    once: true,
  },
  createDeviceConfirmation: {
    send: 'POST /device-confirmations',
    body: { createDeviceConfirmation: object<CreateDeviceConfirmation> },
    result: text,
  },
  deleteDeviceConfirmation: { send: 'DELETE /device-confirmations/{id}' },
  rejectDeviceConfirmation: {
    send: 'POST /device-confirmations/{id}/reject',
    body: { deviceConfirmationActionParams: object<{ deviceId: string; hmac: string }> },
    once: true,
  },
  viewDeviceConfirmation: { send: 'GET /device-confirmations/{id}', result: object<DeviceConfirmation> },
});
