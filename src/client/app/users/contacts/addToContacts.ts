import type { Page } from '@/client/ui/Page';
import { addContact } from '@/client/utils/compatibility/contacts';
import { isStatus } from '@/client/utils/errorQueries';
import { formatter } from '@/client/utils/format/MobileFormatter';
import { shell } from '@/client/utils/shell';
import { message } from '@/client/utils/text/TranslationHelper';
import type { RequestOf } from '@/rest/ask';
import { isOlderThan } from '@/rest/isOlderThan';
import { ResponseHttpStatus } from '@/rest/model/errors/ResponseHttpStatus';
import type { User } from '@/rest/model/users/User';

/** Tells the outcome: a success on the page that follows. Answers whether the user was added. */
export async function addToContacts(
  page: Page,
  user: User,
  contact?: RequestOf<typeof addContact>['contact'],
): Promise<boolean> {
  const name = formatter().formatDisplayName(user);
  const success = message('USERS.contactAdded', name);
  const isAdded = await page
    .write(addContact, { userId: user.id ?? '', contact }, { lateNotice: success })
    .catch((error: unknown) => {
      // Old servers answer so for a user whom one may not add, too.
      if (isOlderThan(11, 0) && isStatus(error, ResponseHttpStatus.NOT_FOUND)) return false;
      throw error;
    });
  const { notices, navigation } = shell();
  if (!isAdded) {
    notices.showError(message('USERS.error.cannotAddContact', name));
    return false;
  }
  navigation.markKeptPagesForUpdate();
  if (navigation.getCurrentPage() === page) notices.deferToNextPage().showInfo(success);
  return true;
}
