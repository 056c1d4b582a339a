/*
 * Offers a menu of three entries, each made of an icon, a text key and the name of a page: the
 * search for feedbacks, the payments awaiting feedback and the ignored users.
 */
import { Icon } from '@/client/model/Icon';
import { describedEntry } from '@/client/ui/frames/describedEntry';
import { MenuPage } from '@/client/ui/frames/MenuPage';
import type { MenuEntry } from '@/client/widgets/lists/MenuList';

export class TransactionFeedbacksPage extends MenuPage {
  protected override readonly title = 'REFERENCES.feedbackHeading';

  protected override getEntries(): MenuEntry[] {
    return [
      describedEntry(Icon.THUMB_UP, 'REFERENCES.viewFeedbacks', 'FEEDBACKS_SEARCH'),
      describedEntry(Icon.CLOCK, 'REFERENCES.paymentsAwaitingFeedback', 'PAYMENTS_AWAITING_FEEDBACK'),
      describedEntry(Icon.USERS, 'REFERENCES.ignoredUsers', 'PAYMENT_FEEDBACK_IGNORED_USERS'),
    ];
  }
}
