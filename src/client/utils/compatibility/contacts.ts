import { ContactsApi as OldContactsApi } from '@/rest/api/compatibility/ContactsApi';
import { ContactsApi } from '@/rest/api/users/ContactsApi';
import { isOlderThan } from '@/rest/isOlderThan';
import { isBlank } from '@/utils/MobileUtils';

// On servers before 4.11, a contact is only a user. On newer ones, it has an identifier and fields of its own.

type NewContact = Parameters<typeof ContactsApi.createContact>[0]['contactNew'];

interface ContactToAdd {
  readonly userId: string;
  readonly contact?: NewContact | null;
}

/** Resolves to whether the user was added. */
export async function addContact({ userId, contact }: ContactToAdd): Promise<boolean> {
  // Only false is a failure: some servers before 4.11 send an empty response when the contact was added.
  if (isOlderThan(11, 0))
    return (await OldContactsApi.addContact({ user: 'self', contact: userId })) !== false;
  const contactNew = contact ?? { contact: userId };
  return !isBlank(await ContactsApi.createContact({ user: 'self', contactNew }));
}

interface ContactToRemove {
  readonly contactId: string;
  /** The id of the contact's user, by which servers before 4.11 remove the contact. */
  readonly userId: string;
}

/** Servers from 4.11 on remove a contact only by the contact's own id, older ones by the id of its user. */
export function canRemoveContact(contactId: string | undefined): boolean {
  return isOlderThan(11, 0) || !isBlank(contactId);
}

/** Resolves to whether the contact was removed. */
export async function removeContact({ contactId, userId }: ContactToRemove): Promise<boolean> {
  if (isOlderThan(11, 0)) {
    return (await OldContactsApi.removeContact({ user: 'self', contact: userId })) !== false;
  }
  await ContactsApi.deleteContact({ id: contactId });
  return true;
}
