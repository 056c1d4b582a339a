/*
 * Reads user-related server data whose shape depends on the version of the server, so that callers
 * needn't know which member a given version fills. Where versions differ, a function asks
 * isOlderThan and picks the member or builds an equivalent result; isOlderThan(15, 0) means a
 * server before 4.15. Both captcha getters go through getCaptchaInput, and both verification
 * checks share requiresVerification for servers before 4.16. Nothing here changes its input or
 * keeps state.
 */
import { isOlderThan } from '@/rest/isOlderThan';
import type { CaptchaInput } from '@/rest/model/access/CaptchaInput';
import type { ReferencesDataForSearch } from '@/rest/model/common/dataForSearch';
import type { EditRights } from '@/rest/model/common/EditRights';
import type { DataForLogin } from '@/rest/model/common/MobileData';
import {
  type BasicProfileFieldEnum,
  type CaptchaProviderEnum,
  ReferenceDirectionEnum,
} from '@/rest/model/enums';
import { valuesOf } from '@/rest/model/enums/serverEnum';
import type { WizardExecutionData } from '@/rest/model/operations/WizardExecutionData';
import type { User } from '@/rest/model/users/User';
import type { UsersDataForSearch } from '@/rest/model/users/UserSearch';
import type { Maybe } from '@/utils/Maybe';

/** Whether the user's profile can be opened: it can, unless the server denies it. */
export function canViewProfile(user: Maybe<User>): boolean {
  // A missing member counts as permission but a missing user doesn't: a user without
  // canViewProfile gives true, null gives false.
  return user ? (user.canViewProfile ?? true) : false;
}

/** Whether an address or a phone may be edited. */
export function canEdit(data: Maybe<EditRights>): boolean {
  // Comparing with true turns missing data and a missing member into false, so editing has to be
  // granted explicitly.
  return (isOlderThan(13, 0) ? data?.edit : data?.canEdit) === true;
}

/** Whether an address, a phone or other contact information may be removed. */
export function canRemove(data: Maybe<EditRights>): boolean {
  return (isOlderThan(13, 0) ? data?.remove : data?.canRemove) === true;
}

export function getReferenceDirections(
  data: Maybe<ReferencesDataForSearch>,
): readonly ReferenceDirectionEnum[] {
  // Before 4.15 the list isn't consulted; there, and when it is missing or empty, all directions
  // are offered.
  const directions = isOlderThan(15, 0) ? null : data?.directions;
  return directions?.length ? directions : valuesOf(ReferenceDirectionEnum);
}

/** The fields by which users can be searched. */
export function getFieldsInSearch(data: UsersDataForSearch): readonly string[] {
  // Basic fields come first, and a name that is in both lists appears twice, because duplicates
  // aren't removed.
  return isOlderThan(15, 0)
    ? (data.fieldsInSearch ?? [])
    : [...(data.fieldsInBasicSearch ?? []), ...(data.fieldsInAdvancedSearch ?? [])];
}

export function getRegistrationCaptchaInput(
  data: Maybe<{ readonly captchaInput?: CaptchaInput; readonly captchaType?: CaptchaProviderEnum }>,
): CaptchaInput | null {
  return getCaptchaInput(data?.captchaType, data?.captchaInput);
}

export function getForgotPasswordCaptchaInput(data: Maybe<DataForLogin>): CaptchaInput | null {
  return getCaptchaInput(data?.forgotPasswordCaptchaProvider, data?.forgotPasswordCaptchaInput);
}

function getCaptchaInput(
  provider: Maybe<CaptchaProviderEnum>,
  input: Maybe<CaptchaInput>,
): CaptchaInput | null {
  // From 4.15 on the server's own input object is passed on and the provider is ignored. Before,
  // only the provider counts, and it is wrapped to give callers the same shape.
  if (!isOlderThan(15, 0)) return input ?? null;
  return provider ? { provider } : null;
}

/** Whether a registration in steps sends a code to the e-mail address that the user types. */
export function requiresEmailVerification(execution: Maybe<WizardExecutionData>): boolean {
  return isOlderThan(16, 0)
    ? execution?.step?.validateEmail === true
    : requiresVerification(execution, 'email');
}

export function requiresPhoneVerification(execution: Maybe<WizardExecutionData>): boolean {
  return isOlderThan(16, 0)
    ? execution?.step?.validateSms === true
    : requiresVerification(execution, 'phone');
}

function requiresVerification(execution: Maybe<WizardExecutionData>, field: BasicProfileFieldEnum): boolean {
  // One field has to match both conditions; a missing step or an empty list of fields gives false.
  return (execution?.step?.fields ?? []).some(
    ({ basicProfileField, requireVerification }) =>
      basicProfileField === field && requireVerification === true,
  );
}
