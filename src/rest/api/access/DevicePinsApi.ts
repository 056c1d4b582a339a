import { object, required, text } from '@/rest/api/kinds';
import { operations } from '@/rest/api/operations';
import type { PinResult } from '@/rest/model/access/DevicePin';
import type { PasswordInput } from '@/rest/model/access/PasswordInput';
import type { InputError } from '@/rest/model/errors/InputError';

export interface DevicePinCredential {
  readonly currentPin?: string | null;
  readonly currentPassword?: string | null;
}

export interface CreateDevicePin extends DevicePinCredential {
  readonly deviceId?: string | null;
  readonly name: string | null;
  readonly pin: string;
  readonly pinCreationToken?: string | null;
  /** Identifies the former PIN, which the new one replaces. */
  readonly pinLocator?: string | null;
}

export const DevicePinsApi = operations('DevicePinsApi', {
  deleteDevicePin: {
    send: 'DELETE /device-pins/{key}',
    body: { devicePinRemoveParams: object<DevicePinCredential> },
    once: true,
  },
  getDevicePinDataForEdit: {
    send: 'GET /device-pins/{key}/data-for-edit',
    result: object<{ pin?: { name?: string } }>,
  },
  getPasswordInputForCreateDevicePin: {
    send: 'GET /device-pins/password-for-create',
    result: object<PasswordInput>,
    mayBeEmpty: true,
  },
  setDevicePin: {
    send: 'POST /device-pins',
    body: { createDevicePin: object<CreateDevicePin> },
    once: true,
    result: object<PinResult>,
    has: ['principal'],
  },
  updateDevicePin: {
    send: 'PUT /device-pins/{key}',
    body: { devicePinEdit: object<{ name?: string | null }> },
  },
  validateDevicePinValue: {
    send: 'GET /device-pins/validate',
    query: { value: required(text) },
    result: object<InputError>,
    mayBeEmpty: true,
  },
  viewDevicePin: {
    send: 'GET /device-pins/{key}',
    result: object<{ passwordInput?: PasswordInput }>,
  },
});
