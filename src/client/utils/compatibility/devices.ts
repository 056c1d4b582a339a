import {
  type EventSourceHandlerRegistration,
  PushNotifications,
} from '@/client/utils/push/PushNotifications';
import { Actor } from '@/client/utils/store/Actor';
import { Configuration } from '@/client/utils/store/Configuration';
import type { PlainKey } from '@/client/utils/text/KeyArguments';
import { type DeviceActivation, DevicesApi, type SendActivationCode } from '@/rest/api/access/DevicesApi';
import { DevicesApi as OldDevicesApi } from '@/rest/api/compatibility/DevicesApi';
import { isOlderThan } from '@/rest/isOlderThan';
import type { ActivationResult, DeviceActivationData } from '@/rest/model/access/DeviceActivation';
import type { PasswordInput } from '@/rest/model/access/PasswordInput';
import { AvailabilityEnum } from '@/rest/model/enums';
import { toObject } from '../store/values';

type ActivationRequest = Parameters<typeof DevicesApi.deviceActivationIfPossible>[0]['activationRequest'];

/** Makes this phone a trusted device. Servers before 4.13 accept only a typed code. */
export async function activateDevice(deviceActivation: DeviceActivation): Promise<ActivationResult> {
  return isOlderThan(13, 0) && 'code' in deviceActivation
    ? OldDevicesApi.deviceActivation(deviceActivation)
    : DevicesApi.deviceActivation({ deviceActivation });
}

/**
 * Loads whether an activation code can be sent by e-mail, text message or both. Servers from 4.16 on may instead make
 * the phone a trusted device at once.
 */
export async function loadActivationData(
  activationRequest: ActivationRequest,
): Promise<DeviceActivationData> {
  return isOlderThan(16, 0)
    ? { dataForSendingOtp: await DevicesApi.getDevicesDataForSend({}) }
    : DevicesApi.deviceActivationIfPossible({ activationRequest });
}

export function setActivationPhone(
  request: Pick<SendActivationCode, 'mobilePhone' | 'mobilePhoneId'>,
  phone: string | null,
): void {
  Object.assign(request, { [isOlderThan(16, 0) ? 'mobilePhoneId' : 'mobilePhone']: phone });
}

/** Describes the confirmation of an operation that only another trusted phone can approve. */
export function getDeviceOnlyInput(): PasswordInput {
  return {
    allowedCredentials: ['device'],
    activeCredentials: ['device'],
    ...(isOlderThan(16, 0) && { deviceAvailability: AvailabilityEnum.REQUIRED, hasActiveDevice: true }),
  };
}

/** Loads which password the user must enter to remove this phone as a trusted device; null if none is needed. */
export async function loadPasswordForRemoveDevice(): Promise<PasswordInput | null> {
  if (isOlderThan(13, 0)) return null;
  const id = Configuration.getSettings().deviceActivation?.device?.id ?? '';
  return DevicesApi.getPasswordInputForRemoveDevice({ id });
}

/** The notice after a confirmation. Servers before 4.13 don't report the outcome: the user is told to check it. */
export function getOperationApprovedKey(): PlainKey {
  return isOlderThan(13, 0) ? 'DEVICES.operationApprovedNoConfirmation' : 'DEVICES.operationApproved';
}

/** Reports whether the confirmed operation succeeded. Servers before 4.13 don't say so: success is assumed. */
export function listenForConfirmationFeedback(
  confirmationId: string,
  receive: (isSuccessful: boolean) => void,
): EventSourceHandlerRegistration {
  if (isOlderThan(13, 0)) {
    receive(true);
    return { removeHandler() {} };
  }
  return PushNotifications.addHandler(
    'deviceConfirmationFeedback',
    ({ deviceConfirmation, successful }) => {
      if (toObject(deviceConfirmation)?.id === confirmationId) receive(successful === true);
    },
    {
      isFleeting: true,
      isExclusive: Actor.current.kind === 'guest',
      query: `deviceConfirmationId=${encodeURIComponent(confirmationId)}`,
    },
  );
}
