import type { ConfirmActionType } from '@/client/model/access/ConfirmActionType';
import {
  getActiveCredentials,
  getCredentialAvailability,
  getKnownMediums,
  getPasswordInputMethod,
  getPasswordMode,
  getPasswordTypeName,
} from '@/client/utils/compatibility/passwords';
import { Configuration } from '@/client/utils/store/Configuration';
import { message } from '@/client/utils/text/TranslationHelper';
import type { PasswordInput } from '@/rest/model/access/PasswordInput';
import type { CredentialTypeEnum } from '@/rest/model/enums';

type Input = PasswordInput | null;

export const isRequired = (input: Input, type: CredentialTypeEnum): boolean =>
  getCredentialAvailability(input, type) === 'required';

export const isActive = (input: Input, type: CredentialTypeEnum): boolean =>
  getActiveCredentials(input)?.includes(type) ?? false;

export const isOtp = (input: Input): boolean => getPasswordMode(input) === 'otp';

const canSendOtp = (input: Input): boolean =>
  isOtp(input) && getKnownMediums(input?.otpSendMediums).length > 0;

const isAllowed = (input: Input, type: CredentialTypeEnum): boolean =>
  (getCredentialAvailability(input, type) ?? 'disabled') !== 'disabled';

/** A PIN belongs to one phone, and this one may have none. */
const hasPin = (): boolean => Configuration.getSettings().pinResult !== null;

/** Whether the user confirms with the PIN: also where the server would take a password, if they have none. */
export function isPinAsked(input: Input): boolean {
  if (isPinDemanded(input)) return true;
  return hasPin() && isAllowed(input, 'pin') && getPasswordProblem(input) !== null;
}

/** Whether the server takes nothing else that is typed. Servers before 4.16 don't say whether they take a password. */
function isPinDemanded(input: Input): boolean {
  if (isRequired(input, 'pin')) return true;
  const password = getCredentialAvailability(input, 'password');
  const takesPassword = password !== 'disabled' && getPasswordInputMethod(input) !== null;
  return isAllowed(input, 'pin') && !takesPassword;
}

/**
 * The ways in which the user may confirm, in the order in which they are offered.
 * @param isOtherUser somebody else than the phone's user confirms, such as a shop's customer: a PIN works only on its
 *   owner's phone
 */
export function getConfirmOptions(
  input: Input,
  hasDeviceHandler: boolean,
  isOtherUser: boolean,
): ConfirmActionType[] {
  const options: ConfirmActionType[] = [];
  if (hasDeviceHandler && isAllowed(input, 'device')) options.push('DEVICE');
  if (!isOtherUser && isPinAsked(input)) {
    if (hasPin()) options.push('PIN');
  } else if (!isRequired(input, 'device') && !isPinDemanded(input)) {
    options.push('PASSWORD');
  }
  return options;
}

/** Whether the server accepts a PIN, and the user has no credential that they could type on this phone. */
export const needsPin = (input: Input): boolean => isAllowed(input, 'pin') && hasNothingToType(input);

/** Whether the server accepts a trusted phone, and the user has no credential that they could type on this one. */
export const needsTrustedPhone = (input: Input): boolean =>
  isAllowed(input, 'device') && hasNothingToType(input);

function hasNothingToType(input: Input): boolean {
  if (isPinAsked(input)) return !hasPin();
  return isRequired(input, 'device') || getPasswordProblem(input) !== null;
}

/** Why the user can't confirm with a second phone; null when they can. */
export function getDeviceProblem(input: Input, isPasswordOffered: boolean): string | null {
  if (!input || isActive(input, 'device')) return null;
  const lacksPassword = (isOtp(input) && !canSendOtp(input)) || !isActive(input, 'password');
  if (!isPasswordOffered || !lacksPassword) return message('GENERAL.error.notActiveDevice');
  const key = isOtp(input)
    ? 'GENERAL.error.notActiveDeviceNorRenewablePasswordNotAllowedMediums'
    : 'GENERAL.error.notActiveDeviceNorPassword';
  return message(key, getPasswordTypeName(input) ?? '');
}

/** Why the user can't confirm with the password; null when they can. */
export function getPasswordProblem(input: Input): string | null {
  if (!input || isActive(input, 'password') || canSendOtp(input)) return null;
  const name = getPasswordTypeName(input) ?? '';
  if (isOtp(input)) return message('GENERAL.error.notActiveRenewablePasswordNotAllowedMediums', name);
  const [first, second] = input.allowedCredentials ?? [];
  return first === 'totp' && !second
    ? message('GENERAL.error.totpNotSupported')
    : message('GENERAL.error.notActivePassword', name);
}
