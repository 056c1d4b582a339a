/*
 * Holds the checks and settings shared by the forms for members, addresses and phones. The check
 * functions report problems to the Validation they are given and still return the cleaned text, so
 * that one request can collect several errors. Callers must therefore call validation.done()
 * before they store a result.
 */
import type { AddressEdit } from '@/rest/api/users/AddressesApi';
import type { PhoneEdit } from '@/rest/api/users/PhonesApi';
import type { EditRights } from '@/rest/model/common/EditRights';
import type { AddressConfiguration } from '@/rest/model/users/Address';
import type { PhoneConfiguration } from '@/rest/model/users/Phone';
import type { Bank } from '../../bank/Bank';
import type { Member, MemberAddress } from '../../bank/Members';
import { compact, isEmail, type Validation } from '../../http/Validation';

// The rules for a member's data, at the registration and later.

export const ADDRESS_RULES = {
  enabledFields: ['addressLine1', 'zip', 'city', 'country'],
  requiredFields: ['addressLine1', 'city'],
  useMap: true,
} as const satisfies AddressConfiguration;

export const PHONE_RULES = {
  country: 'NL',
  mobileExample: '06 12345678',
  landLineExample: '055 1234567',
  extensionEnabled: true,
} as const satisfies PhoneConfiguration;

export function editRights(bank: Bank): EditRights {
  // The same two rights under the names that each version knows: edit and remove before 4.13,
  // canEdit and canRemove from then on.
  return bank.isOlderThan('4.13') ? { edit: true, remove: true } : { canEdit: true, canRemove: true };
}

export function checkEmail(
  validation: Validation,
  email: string | null | undefined,
  property = 'email',
): string {
  const text = email?.trim() ?? '';
  // Blank text passes, as an e-mail is optional in some forms. Where it is mandatory the caller
  // applies validation.required first.
  validation.check(text === '' || isEmail(text), property, 'E-mail is invalid.');
  return text;
}

/** Refuses a login name or mail address that another member logs in with. */
export function checkPrincipals(
  bank: Bank,
  validation: Validation,
  sent: { readonly username?: string | null; readonly email?: string | null },
  member?: Member,
): { username: string; email: string } {
  const username = validation.required('username', 'Login name', sent.username);
  const email = checkEmail(validation, validation.required('email', 'E-mail', sent.email));
  // A text is free if nobody logs in with it, or only the member being edited. Without a member,
  // any holder makes it taken.
  const isFree = (text: string) => [null, member].includes(bank.members.findByPrincipal(text));
  // The pattern lets an empty name through, since validation.required has dealt with that above.
  validation.check(/^[\w.-]*$/.test(username), 'username', 'Login name is invalid.');
  validation.check(isFree(username), 'username', 'Login name is already in use.');
  validation.check(isFree(email), 'email', 'E-mail is already in use.');
  return { username, email };
}

/** Returns the number in international form; empty when none was sent. */
export function checkNumber(validation: Validation, property: string, number: PhoneEdit['number']): string {
  // A single leading zero gives way to the country code, so "06 12345678" becomes "+31 6
  // 12345678", and so does "+31 06 12345678". A number that starts with two zeros is left as it
  // is.
  const text = number?.trim().replace(/^(\+31 )?0(?!0)/, '+31 ') ?? '';
  validation.check(text === '' || /^\+?\d{9,15}$/.test(compact(text)), property, 'Phone number is invalid.');
  return text;
}

/** @param prefix put before the names of invalid properties */
export function checkAddress(
  validation: Validation,
  sent: AddressEdit,
  prefix = '',
): Omit<MemberAddress, 'id'> {
  return {
    name: validation.required(`${prefix}name`, 'Name', sent.name),
    addressLine1: validation.required(`${prefix}addressLine1`, 'Address line 1', sent.addressLine1),
    zip: sent.zip?.trim() || undefined,
    city: validation.required(`${prefix}city`, 'City', sent.city),
    country: sent.country || undefined,
    location: sent.location ?? undefined,
    hidden: sent.hidden === true,
  };
}
