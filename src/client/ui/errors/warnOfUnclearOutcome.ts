import type { FailureNote } from '@/client/utils/failureNotes';
import { shell } from '@/client/utils/shell';
import { Configuration } from '@/client/utils/store/Configuration';
import { message } from '@/client/utils/text/TranslationHelper';
import { ActionButton } from '@/client/widgets/buttons/ActionButton';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import { createBlock } from '@/client/widgets/core/parts';
import { getLayout } from '../MainLayout';
import { NotificationPanel } from '../panels/NotificationPanel';

/**
 * Says that a request may have been carried out, and leads to where the user can check. The page that sent it keeps the
 * warning until it is left: the server may refuse the next try only because the first one has succeeded.
 */
export function warnOfUnclearOutcome({ title, checkAt }: FailureNote): void {
  const text = message('PAYMENTS.unknownOutcome');
  // Let all that shows the server's data load them again.
  shell().navigation.markKeptPagesForUpdate();
  Configuration.isMenuOutdated = true;
  if (checkAt === undefined) {
    shell().notices.showWarning([title, text].filter(Boolean).join(': '));
    return;
  }
  const { mainPanel, popupPanel } = getLayout();
  const holder = createBlock('unclearOutcome');
  const warning = new NotificationPanel(holder, popupPanel, () => null);
  warning.setContent(text, 'warning');
  warning.setVisible(true);
  if (checkAt) {
    const check = () => {
      // The user comes back to the form as it was filled in, and can send it again.
      mainPanel.currentPage?.setKeptInHistory(true);
      shell().navigation.open(checkAt.anchor, checkAt.parameters?.copy());
    };
    const button = new ActionButton({ text: checkAt.title, isSecondary: true, onTap: check });
    holder.append(new ActionPanel(button).element);
  }
  mainPanel.setPageActions(holder);
}
