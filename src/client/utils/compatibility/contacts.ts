import { ContactsApi as OldContactsApi } from '@/rest/api/compatibility/ContactsApi';
import { ContactsApi } from '@/rest/api/users/ContactsApi';
import { asCall, ask } from '@/rest/ask';
import { isOlderThan } from '@/rest/isOlderThan';
import { isBlank } from '@/utils/MobileUtils';

// Before 4.11 a contact was the user himself; since then it is an entry with an identifier and fields of its own.

type NewContact = Parameters<typeof ContactsApi.createContact>[0]['contactNew'];

interface ContactToAdd {
  readonly userId: string;
  readonly contact?: NewContact | null;
}

/** Answers whether the user was added. */
export const addContact = asCall(async ({ userId, contact }: ContactToAdd) => {
  // Some of these servers answer nothing.
  if (isOlderThan(11, 0))
    return (await ask(OldContactsApi.addContact, { user: 'self', contact: userId })) !== false;
  const contactNew = contact ?? { contact: userId };
  return !isBlank(await ask(ContactsApi.createContact, { user: 'self', contactNew }));
});

interface ContactToRemove {
  readonly contactId: string;
  /** The contact himself, who is all that servers before 4.11 know. */
  readonly userId: string;
}

/** An entry can only be removed by its identifier. */
export function canRemoveContact(contactId: string | undefined): boolean {
  return isOlderThan(11, 0) || !isBlank(contactId);
}

/** Answers whether the contact was removed. */
export const removeContact = asCall(async ({ contactId, userId }: ContactToRemove) => {
  if (isOlderThan(11, 0)) {
    return (await ask(OldContactsApi.removeContact, { user: 'self', contact: userId })) !== false;
  }
  await ask(ContactsApi.deleteContact, { id: contactId });
  return true;
});
