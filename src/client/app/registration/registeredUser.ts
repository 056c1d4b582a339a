import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { Configuration } from '@/client/utils/store/Configuration';
import { message, messageHtml } from '@/client/utils/text/TranslationHelper';
import { UserRegistrationStatusEnum } from '@/rest/model/enums';
import type { RegisteredPrincipal, UserRegistrationResult } from '@/rest/model/users/UserRegistrationResult';
import { Html } from '@/utils/Html';

/** The identifiers with which the new user can log in on a phone. */
function getMobilePrincipals({ principals = [] }: UserRegistrationResult): RegisteredPrincipal[] {
  return principals.filter(({ channels }) => channels?.some(({ internalName }) => internalName === 'mobile'));
}

/** From now on, the login page proposes the new user. */
export function rememberRegisteredUser(result: UserRegistrationResult): void {
  const { user } = result;
  if (!user?.id) return;
  const [first] = getMobilePrincipals(result);
  Configuration.addStoredUser(user.id, {
    userData: { auth: { user } },
    ...(first && { principal: first.value, principalType: EntityHelper.getIdentifier(first.type) }),
  });
  Configuration.setCurrentUser(user.id);
}

/** Names the identifiers with which the new user can log in, on a line of its own; empty if there are none. */
export function getPrincipalText(result: UserRegistrationResult): Html {
  const lines = getMobilePrincipals(result).map(({ type, value = '' }) => `${type?.name ?? ''}: ${value}`);
  if (lines.length === 0) return Html.EMPTY;
  const key = lines.length === 1 ? 'USERS.activeSinglePrincipal' : 'USERS.activeMultiplePrincipals';
  return Html.format`<br>${messageHtml(key, Html.list(lines))}`;
}

/** The notice for a guest whose registration is active. */
export function getActivationMessage(result: UserRegistrationResult): Html {
  const names = (result.generatedPasswords ?? []).map(({ name = '' }) => name);
  const passwords =
    names.length > 0 ? Html.format`<br>${messageHtml('USERS.activePasswords', Html.list(names))}` : '';
  return messageHtml('USERS.publicRegistrationCreated', Html.join([getPrincipalText(result), passwords]));
}

/** Tells guests the result of their registration. */
export function getPublicResultMessage(result: UserRegistrationResult): string | Html {
  switch (result.status) {
    case UserRegistrationStatusEnum.ACTIVE:
      return getActivationMessage(result);
    case UserRegistrationStatusEnum.EMAIL_VALIDATION:
      return message('USERS.publicRegistrationCreatedEmailValidation');
    case UserRegistrationStatusEnum.INACTIVE:
      return message('USERS.publicRegistrationCreatedInactive');
    default:
      return '';
  }
}

/** Tells a logged user the result of registering somebody else. */
export function getUserResultMessage(result: UserRegistrationResult): string {
  switch (result.status) {
    case UserRegistrationStatusEnum.ACTIVE:
      return message('USERS.userRegistrationCreated');
    case UserRegistrationStatusEnum.EMAIL_VALIDATION:
      return message('USERS.userRegistrationCreatedEmailValidation');
    case UserRegistrationStatusEnum.INACTIVE:
      return message('USERS.userRegistrationCreatedInactive');
    default:
      return '';
  }
}
