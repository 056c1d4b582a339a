import { Parameters } from '@/client/model/Parameters';
import { shell } from '@/client/utils/shell';
import { message } from '@/client/utils/text/TranslationHelper';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import { createBlock } from '@/client/widgets/core/parts';
import type { Page } from '../Page';
import { NotificationPanel } from './NotificationPanel';
import type { PopupPanel } from './PopupPanel';

/**
 * Says that the page's last write may have been carried out, and leads to where the user can check. It stays while the
 * user tries again: the server may refuse the next try only because the first one has succeeded.
 */
export function createDoubtWarning({ entry, inputs }: Page, popupPanel: PopupPanel): HTMLElement {
  const { navigation } = shell();
  const holder = createBlock('unclearOutcome');
  const warning = new NotificationPanel(holder, popupPanel, () => null);
  warning.setContent(message('PAYMENTS.unknownOutcome'), 'warning');
  warning.setVisible(true);
  // The holder is new in the document: screen readers speak only an alert there.
  warning.element.setAttribute('role', 'alert');
  const { checkAt = inputs.hasFields() ? navigation.getPreviousPlace() : null } = entry.doubt ?? {};
  if (checkAt) {
    const check = () => navigation.open(checkAt.anchor, Parameters.of(checkAt.parameters).copy());
    holder.append(new ActionPanel({ text: checkAt.title, isSecondary: true, onTap: check }).element);
  }
  return holder;
}
