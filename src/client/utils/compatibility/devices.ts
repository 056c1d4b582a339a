import { Session } from '@/client/model/Session';
import { PushNotifications, type PushRegistration } from '@/client/utils/push/PushNotifications';
import { Configuration } from '@/client/utils/store/Configuration';
import type { PlainKey } from '@/client/utils/text/KeyArguments';
import { type ApiCallback, ContextApiCallback, ProgressApiCallback } from '@/rest/ApiCallback';
import { DevicesApi as OldDevicesApi } from '@/rest/api/compatibility/DevicesApi';
import { type DeviceActivation, DevicesApi, type SendActivationCode } from '@/rest/api/DevicesApi';
import { isOlderThan } from '@/rest/isOlderThan';
import type { DataForSendingOtp, DeviceActivationData } from '@/rest/model/access/DeviceActivation';
import type { PasswordInput } from '@/rest/model/access/PasswordInput';
import { PushNotificationEventKind } from '@/rest/model/enums';
import { toObject } from '../store/values';

type ActivationRequest = Parameters<typeof DevicesApi.deviceActivationIfPossible>[0]['activationRequest'];

/** Makes this phone a trusted device. Servers before 4.13 know only the code. */
export function activateDevice(activation: DeviceActivation, callback: ApiCallback<object | null>): void {
  if (isOlderThan(13, 0) && 'code' in activation) OldDevicesApi.deviceActivation(activation, callback);
  else DevicesApi.deviceActivation({ deviceActivation: activation }, callback);
}

/** Servers from 4.16 on may activate the phone at once. */
export function loadActivationData(
  activationRequest: ActivationRequest,
  receive: (data: DeviceActivationData) => void,
): void {
  if (isOlderThan(16, 0)) {
    const callback = new ContextApiCallback<DataForSendingOtp | null>(null, (data) =>
      receive({ dataForSendingOtp: data ?? {} }),
    );
    DevicesApi.getDevicesDataForSend({}, callback);
  } else {
    const callback = new ContextApiCallback<DeviceActivationData | null>(null, (data) => receive(data ?? {}));
    DevicesApi.deviceActivationIfPossible({ activationRequest }, callback);
  }
}

export function setActivationPhone(
  request: Pick<SendActivationCode, 'mobilePhone' | 'mobilePhoneId'>,
  phone: string | null,
): void {
  Object.assign(request, { [isOlderThan(16, 0) ? 'mobilePhoneId' : 'mobilePhone']: phone });
}

/** With what the user confirms that this phone is no longer trusted; null when nothing is asked. */
export function loadRemoveDevicePasswordInput(receive: (input: PasswordInput | null) => void): void {
  if (isOlderThan(13, 0)) receive(null);
  else {
    const id = Configuration.getSettings().deviceActivation?.device?.id ?? '';
    DevicesApi.getPasswordInputForRemoveDevice({ id }, new ProgressApiCallback(receive));
  }
}

/** Servers before 4.13 don't tell what became of a confirmed operation. */
export function getOperationApprovedKey(): PlainKey {
  return isOlderThan(13, 0) ? 'DEVICES.operationApprovedNoConfirmation' : 'DEVICES.operationApproved';
}

/** Tells whether the operation went well that was confirmed; null when the server never tells. */
export function subscribeConfirmationFeedback(
  confirmationId: string,
  receive: (isSuccessful: boolean) => void,
): PushRegistration | null {
  if (isOlderThan(13, 0)) return null;
  return PushNotifications.addHandler(
    PushNotificationEventKind.DEVICE_CONFIRMATION_FEEDBACK,
    ({ deviceConfirmation, successful }) => {
      if (toObject(deviceConfirmation)?.id === confirmationId) receive(successful === true);
    },
    Session.data ? {} : { isExclusive: true, query: `deviceConfirmationId=${confirmationId}` },
  );
}
