import { showNews } from '@/client/ui/notices/showNews';
import type { Page } from '@/client/ui/Page';
import { addContact } from '@/client/utils/compatibility/contacts';
import { isStatus } from '@/client/utils/errorQueries';
import { shell } from '@/client/utils/shell';
import { message } from '@/client/utils/text/TranslationHelper';
import { ContactsApi } from '@/rest/api/users/ContactsApi';
import type { RequestOf } from '@/rest/ask';
import { isOlderThan } from '@/rest/isOlderThan';
import { ResponseHttpStatus } from '@/rest/model/errors/ResponseHttpStatus';

/** Adds the user at once, or opens a form if contacts have custom fields. */
export async function addToContacts(
  page: Page,
  userId: string,
  display: string,
  onAdded: () => void,
): Promise<void> {
  const data = await page.load(ContactsApi.getContactsDataForSearch, {
    user: 'self',
    fields: ['hasEditableFields'],
  });
  if (data.hasEditableFields) shell().navigation.open('EDIT_CONTACT', { userId, username: display });
  else await saveNewContact(page, { userId }, display, onAdded);
}

/** Adds the contact and shows the outcome. `onAdded` may open another page. */
export async function saveNewContact(
  page: Page,
  request: RequestOf<typeof addContact>,
  display: string,
  onAdded: () => void,
): Promise<void> {
  const { notices } = shell();
  const isAdded = await page.write(addContact, request).catch((error: unknown) => {
    // Old servers respond with this status also if the user may not be added.
    if (isOlderThan(11, 0) && isStatus(error, ResponseHttpStatus.NOT_FOUND)) return false;
    throw error;
  });
  if (!isAdded) {
    notices.showError(message('USERS.error.cannotAddContact', display));
    return;
  }
  onAdded();
  showNews(message('USERS.contactAdded', display));
}
