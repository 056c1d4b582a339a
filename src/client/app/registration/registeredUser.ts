import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { Configuration } from '@/client/utils/store/Configuration';
import { message, messageHtml } from '@/client/utils/text/TranslationHelper';
import { UserRegistrationStatusEnum } from '@/rest/model/enums';
import type { RegisteredPrincipal, UserRegistrationResult } from '@/rest/model/users/UserRegistrationResult';
import { Html } from '@/utils/Html';

/** Those with which the new user can log in on a phone. */
function getMobilePrincipals({ principals = [] }: UserRegistrationResult): RegisteredPrincipal[] {
  return principals.filter(({ channels }) => channels?.some(({ internalName }) => internalName === 'mobile'));
}

/** The login page offers the new user from now on. */
export function rememberRegisteredUser(result: UserRegistrationResult): void {
  const { user } = result;
  if (!user?.id) return;
  Configuration.setCurrentUser(user.id);
  Configuration.setMobileData({ auth: { user } }, 'userData');
  const [first] = getMobilePrincipals(result);
  if (first) Configuration.setPrincipal(first.value ?? null, EntityHelper.getIdentifier(first.type));
}

/** Says with what the new user logs in, in a line of its own; empty when there is nothing. */
export function getPrincipalText(result: UserRegistrationResult): Html {
  const lines = getMobilePrincipals(result).map(({ type, value = '' }) => `${type?.name ?? ''}: ${value}`);
  if (lines.length === 0) return Html.EMPTY;
  const key = lines.length === 1 ? 'USERS.activeSinglePrincipal' : 'USERS.activeMultiplePrincipals';
  return Html.format`<br>${messageHtml(key, Html.list(lines))}`;
}

/** For a guest whose registration is active. */
export function getActivationMessage(result: UserRegistrationResult): Html {
  const names = (result.generatedPasswords ?? []).map(({ name = '' }) => name);
  const passwords =
    names.length > 0 ? Html.format`<br>${messageHtml('USERS.activePasswords', Html.list(names))}` : '';
  return messageHtml('USERS.publicRegistrationCreated', Html.join([getPrincipalText(result), passwords]));
}

/** Tells a guest what became of his registration. */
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

/** Tells the one who registered somebody else. */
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
