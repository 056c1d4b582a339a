import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { Configuration } from '@/client/utils/store/Configuration';
import { isOlderThan } from '@/rest/isOlderThan';
import type {
  DataForChangeForgottenPassword,
  PasswordInput,
  PasswordType,
} from '@/rest/model/access/PasswordInput';
import {
  AvailabilityEnum,
  type CredentialTypeEnum,
  PasswordInputMethodEnum,
  PasswordModeEnum,
  SendMediumEnum,
} from '@/rest/model/enums';
import { constantOf } from '@/rest/model/enums/serverEnum';
import { JsonHelper } from '@/rest/model/json/JsonHelper';

type Input = PasswordInput | null | undefined;

/** Whether a server before 4.16 has sent the input. It may still be on a till's page when that server has been updated. */
function isOldInput({ hasActivePassword, activeCredentials, allowedCredentials }: PasswordInput): boolean {
  return isOlderThan(16, 0) || (hasActivePassword !== undefined && !activeCredentials && !allowedCredentials);
}

/** Servers before 4.16 may send the properties of the password type in the input itself. */
export function getPasswordType(input: Input): PasswordType | null {
  return input?.passwordType ?? (input && isOldInput(input) ? input : null);
}

export const getPasswordInputMethod = (input: Input) =>
  JsonHelper.getEnum(getPasswordType(input), PasswordInputMethodEnum, 'inputMethod');
export const getPasswordMode = (input: Input) =>
  JsonHelper.getEnum(getPasswordType(input), PasswordModeEnum, 'mode');
export const getPasswordMaxLength = (input: Input) =>
  JsonHelper.getInteger(getPasswordType(input), 'maxLength');
export const getPasswordTypeName = (input: Input) => JsonHelper.getString(getPasswordType(input), 'name');
export const getPasswordTypeId = (input: Input) => JsonHelper.getString(getPasswordType(input), 'id');
export const getPasswordButtonsPerRow = (input: Input) =>
  JsonHelper.getInteger(getPasswordType(input), 'buttonsPerRow');
export const getPasswordNumberOfButtons = (input: Input) =>
  input ? JsonHelper.getInteger(getPasswordType(input), 'numberOfButtons') : 0;
export const isPasswordOnlyNumeric = (input: Input) =>
  JsonHelper.getBoolean(getPasswordType(input), 'onlyNumeric') ?? false;

/** The id of the virtual keyboard whose keys the server shuffles. */
export function getVirtualKeyboardId(input: Input): string | null {
  const id = (input?.passwordType ?? input)?.id ?? null;
  return isOlderThan(14, 0) ? id : (input?.virtualKeyboardId ?? id);
}

/** The credentials that are active, so that the user can confirm an action with them; null if `input` is missing. */
export function getActiveCredentials(input: Input): readonly CredentialTypeEnum[] | null {
  if (!input) return null;
  if (!isOldInput(input)) return input.activeCredentials ?? [];
  const active: CredentialTypeEnum[] = [];
  if (input.hasActivePassword) active.push('password');
  if (input.hasActiveDevice) active.push('device');
  return active;
}

/** Whether the user may or must confirm an action with this credential; null if `input` is missing. */
export function getCredentialAvailability(input: Input, type: CredentialTypeEnum): AvailabilityEnum | null {
  if (!input) return null;
  if (isOldInput(input)) return JsonHelper.getEnum(input, AvailabilityEnum, `${type}Availability`);
  const allowed = input.allowedCredentials ?? [];
  if (!allowed.includes(type)) return 'disabled';
  return allowed.length === 1 ? 'required' : 'optional';
}

/** The ways of sending a code that the application knows: a newer server may offer others, too. */
export function getKnownMediums(offered: readonly SendMediumEnum[] | undefined): SendMediumEnum[] {
  return (offered ?? []).filter((medium) => constantOf(SendMediumEnum, medium));
}

/** Whether the server generates the new password. */
export function isGeneratedPassword(data: DataForChangeForgottenPassword): boolean {
  return isOlderThan(15, 0) ? data.generated === true : data.passwordType?.mode === 'generated';
}

/** The type of the password with which the user logged in, and which they must change once it has expired. */
export function getExpiredPasswordTypeId(): string | null {
  const data = Configuration.getGuestData()?.dataForLogin;
  if (!isOlderThan(11, 0))
    return Configuration.getAuth()?.passwordType?.id ?? getPasswordTypeId(data?.loginPasswordInput);
  return EntityHelper.getIdentifier(data?.accessPasswordType) || (data?.loginPasswordInput?.id ?? null);
}
