import { ConfirmActionType } from '@/client/model/access/ConfirmActionType';
import {
  getActiveCredentials,
  getCredentialAvailability,
  getKnownMediums,
  getPasswordMode,
  getPasswordTypeName,
} from '@/client/utils/compatibility/passwords';
import { message } from '@/client/utils/text/TranslationHelper';
import type { PasswordInput } from '@/rest/model/access/PasswordInput';
import { AvailabilityEnum, CredentialTypeEnum, PasswordModeEnum } from '@/rest/model/enums';

type Input = PasswordInput | null;

export const isRequired = (input: Input, type: CredentialTypeEnum): boolean =>
  getCredentialAvailability(input, type) === AvailabilityEnum.REQUIRED;

export const isActive = (input: Input, type: CredentialTypeEnum): boolean =>
  getActiveCredentials(input)?.includes(type) ?? false;

export const isOtp = (input: Input): boolean => getPasswordMode(input) === PasswordModeEnum.OTP;

const canSendOtp = (input: Input): boolean =>
  isOtp(input) && getKnownMediums(input?.otpSendMediums).length > 0;

/** The ways in which the user may confirm, in the order in which they are offered. */
export function getConfirmOptions(input: Input, hasDeviceHandler: boolean): ConfirmActionType[] {
  const device = getCredentialAvailability(input, CredentialTypeEnum.DEVICE) ?? AvailabilityEnum.DISABLED;
  const options: ConfirmActionType[] = [];
  if (hasDeviceHandler && device !== AvailabilityEnum.DISABLED) options.push(ConfirmActionType.DEVICE);
  if (isRequired(input, CredentialTypeEnum.PIN)) options.push(ConfirmActionType.PIN);
  else if (device !== AvailabilityEnum.REQUIRED) options.push(ConfirmActionType.PASSWORD);
  return options;
}

/** Why the user can't confirm with a second phone; null when they can. */
export function getDeviceProblem(input: Input, isPasswordOffered: boolean): string | null {
  if (!input || isActive(input, CredentialTypeEnum.DEVICE)) return null;
  const lacksPassword = (isOtp(input) && !canSendOtp(input)) || !isActive(input, CredentialTypeEnum.PASSWORD);
  if (!isPasswordOffered || !lacksPassword) return message('GENERAL.error.notActiveDevice');
  const key = isOtp(input)
    ? 'GENERAL.error.notActiveDeviceNorRenewablePasswordNotAllowedMediums'
    : 'GENERAL.error.notActiveDeviceNorPassword';
  return message(key, getPasswordTypeName(input) ?? '');
}

/** Why the user can't confirm with the password; null when they can. */
export function getPasswordProblem(input: Input): string | null {
  if (!input || isActive(input, CredentialTypeEnum.PASSWORD) || canSendOtp(input)) return null;
  const name = getPasswordTypeName(input) ?? '';
  if (isOtp(input)) return message('GENERAL.error.notActiveRenewablePasswordNotAllowedMediums', name);
  const [first, second] = input.allowedCredentials ?? [];
  return first === CredentialTypeEnum.TOTP && !second
    ? message('GENERAL.error.totpNotSupported')
    : message('GENERAL.error.notActivePassword', name);
}
