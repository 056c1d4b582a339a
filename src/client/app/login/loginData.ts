/*
 * Answers what the login form needs to know: how the password is entered, which principal types
 * can be typed and which one is preselected. The functions read the guest data in Configuration
 * anew on each call and keep nothing themselves. Where the server sent nothing, they fall back to
 * a text box and the login name.
 */
import { isPinActive } from '@/client/utils/access/loginAnswer';
import { getPasswordInputMethod, getPasswordType } from '@/client/utils/compatibility/passwords';
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { Configuration } from '@/client/utils/store/Configuration';
import { message } from '@/client/utils/text/TranslationHelper';
import type { PrincipalType } from '@/rest/model/access/Auth';
import type { PasswordInput } from '@/rest/model/access/PasswordInput';
import type { DataForLogin } from '@/rest/model/common/MobileData';
import { PasswordInputMethodEnum, PrincipalTypeKind } from '@/rest/model/enums';

export function getDataForLogin(): DataForLogin {
  return Configuration.getGuestData()?.dataForLogin ?? {};
}

export function setDataForLogin(dataForLogin: DataForLogin): void {
  // The spread keeps the rest of the guest data, and replaces dataForLogin as a whole.
  Configuration.setMobileData({ ...Configuration.getGuestData(), dataForLogin }, 'guestData');
}

/** How the password is entered at the login. If the server doesn't say, it's in a plain text box. */
export function getLoginPasswordInput(): PasswordInput {
  const input = getDataForLogin().loginPasswordInput ?? {};
  if (getPasswordInputMethod(input)) return input;
  const name = message('DEVICES.confirmActionType.PASSWORD');
  // The order matters: a name from getPasswordType wins over the default one, while the text box
  // wins over whatever input method it brings.
  return {
    ...input,
    passwordType: { name, ...getPasswordType(input), inputMethod: PasswordInputMethodEnum.TEXT_BOX },
  };
}

/** The principal types that a user can type; only the login name when the server sends none. */
export function getTypedPrincipalTypes(types = getDataForLogin().principalTypes): PrincipalType[] {
  // The result is never empty: a list with nothing but TRUSTED_DEVICE also leads to the login
  // name.
  const typed = (types ?? []).filter(({ kind }) => kind !== PrincipalTypeKind.TRUSTED_DEVICE);
  return typed.length > 0 ? typed : [{ kind: PrincipalTypeKind.USERNAME, name: message('UI.user') }];
}

export function getDefaultPrincipalType(): PrincipalType | null {
  const types = getTypedPrincipalTypes();
  // Null for a single type, where there is nothing to preselect, and for a default that isn't
  // among the typed ones.
  return (types.length > 1 && EntityHelper.findByKey(types, getDataForLogin().defaultPrincipalType)) || null;
}

export function canLogInWithPin(): boolean {
  return isPinActive() === true;
}
