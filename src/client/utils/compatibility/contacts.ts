import { ProgressApiCallback } from '@/rest/ApiCallback';
import { ContactsApi } from '@/rest/api/ContactsApi';
import { ContactsApi as OldContactsApi } from '@/rest/api/compatibility/ContactsApi';
import { isOlderThan } from '@/rest/isOlderThan';
import { isBlank } from '@/utils/MobileUtils';

// Before 4.11 a contact was the user himself; since then it is an entry with an identifier and fields of its own.

type NewContact = Parameters<typeof ContactsApi.createContact>[0]['contactNew'];

/** @param onFailure takes failures of servers before 4.11, which say no more than that the user wasn't added */
export function addContact(
  userId: string,
  contact: NewContact | null,
  receive: (isAdded: boolean) => void,
  onFailure?: (error: unknown) => void,
): void {
  if (isOlderThan(11, 0)) {
    OldContactsApi.addContact(
      { user: 'self', contact: userId },
      new ProgressApiCallback(receive, { onFailure }),
    );
    return;
  }
  ContactsApi.createContact(
    { user: 'self', contactNew: contact ?? { contact: userId } },
    new ProgressApiCallback((id) => receive(!isBlank(id))),
  );
}

/** @param userId the contact himself, who is all that servers before 4.11 know */
export function removeContact(
  contactId: string,
  userId: string,
  receive: (isRemoved: boolean) => void,
): void {
  if (isOlderThan(11, 0)) {
    OldContactsApi.removeContact(
      { user: 'self', contact: userId },
      new ProgressApiCallback((answer) => receive(answer !== false)),
    );
  } else ContactsApi.deleteContact({ id: contactId }, new ProgressApiCallback(() => receive(true)));
}
