import { object } from '@/rest/api/kinds';
import { operations } from '@/rest/api/operations';
import type {
  ActivationResult,
  DataForSendingOtp,
  DeviceActivationData,
  SendActivationCodeResult,
} from '@/rest/model/access/DeviceActivation';
import type { PasswordInput } from '@/rest/model/access/PasswordInput';
import type { SendMediumEnum } from '@/rest/model/enums';

/** What activates this device: a typed code, or a confirmation by another device. */
export type DeviceActivation = { code: string } | { deviceId: string; deviceConfirmationId: string };

export interface SendActivationCode {
  readonly medium?: SendMediumEnum | null;
  readonly mobilePhone?: string | null;
  /** Replaces `mobilePhone` on servers before 4.16. */
  readonly mobilePhoneId?: string | null;
}

export const DevicesApi = operations('DevicesApi', {
  deleteDevice: { send: 'DELETE /devices/{id}', confirmed: true },
  deviceActivation: {
    send: 'POST /devices/activate',
    body: { deviceActivation: object<DeviceActivation> },
    once: true,
    result: object<ActivationResult>,
    has: ['key'],
  },
  deviceActivationIfPossible: {
    send: 'POST /devices/activate-if-possible',
    body: {
      activationRequest: object<{ userAgentId: string | null; pinId?: string | null; name: string | null }>,
    },
    result: object<DeviceActivationData>,
  },
  getDeviceDataForEdit: {
    send: 'GET /devices/{id}/data-for-edit',
    result: object<{ device?: { name?: string } }>,
  },
  getDevicesDataForSend: {
    send: 'GET /devices/data-for-send',
    result: object<DataForSendingOtp>,
  },
  getPasswordInputForRemoveDevice: {
    send: 'GET /devices/{id}/password-for-remove',
    result: object<PasswordInput>,
    mayBeEmpty: true,
  },
  resendDeviceActivationCode: {
    send: 'POST /devices/{id}/resend-activation-code',
    body: { sendOtpWithId: object<SendActivationCode> },
    result: object<SendActivationCodeResult>,
  },
  sendDeviceActivationCode: {
    send: 'POST /devices/send-activation-code',
    body: {
      sendActivationCodeRequest: object<SendActivationCode & { name: string | null; pinId?: string | null }>,
    },
    result: object<SendActivationCodeResult>,
  },
  updateDevice: { send: 'PUT /devices/{id}', body: { deviceEdit: object<{ name?: string | null }> } },
});
