/*
 * Adds a user to the contacts of the logged-in user. It first asks whether contacts have editable
 * fields; if so, the form page takes over and the callback isn't run. Otherwise the contact is
 * written at once, followed by the callback and a notice.
 */
import { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import { Parameters } from '@/client/model/Parameters';
import type { Page } from '@/client/ui/Page';
import { CompatibilityHelper } from '@/client/utils/compatibility/CompatibilityHelper';
import { isStatus } from '@/client/utils/errorQueries';
import { shell } from '@/client/utils/shell';
import { message } from '@/client/utils/text/TranslationHelper';
import { ContactsApi } from '@/rest/api/ContactsApi';
import { isOlderThan } from '@/rest/isOlderThan';
import { ResponseHttpStatus } from '@/rest/model/errors/ResponseHttpStatus';

/** Adds the user at once, or opens the form where contacts have fields. `onAdded` runs while the page still stands. */
export async function addToContacts(
  page: Page,
  userId: string,
  display: string,
  onAdded: () => void,
): Promise<void> {
  const { navigation, notices } = shell();
  const data = await page.load(ContactsApi.getContactsDataForSearch, {
    user: 'self',
    fields: ['hasEditableFields'],
  });
  if (data.hasEditableFields) {
    navigation.open(MobilePageAnchor.EDIT_CONTACT, Parameters.of({ userId, username: display }));
    return;
  }
  const added = message('USERS.contactAdded', display);
  try {
    await page.write(CompatibilityHelper.addContact, { userId }, { lateNotice: added });
  } catch (error) {
    if (!isOlderThan(11, 0) || !isStatus(error, ResponseHttpStatus.NOT_FOUND)) throw error;
    notices.showError(message('USERS.error.cannotAddContact', display));
    return;
  }
  // The user may have left during the write, and the callback relies on the page still being
  // there.
  if (navigation.getCurrentPage() !== page) return;
  onAdded();
  // Checked after the callback, which may itself have started a page switch; the notice then
  // belongs to the next page.
  if (navigation.switching) notices.deferToNextPage();
  notices.showInfo(added);
}
