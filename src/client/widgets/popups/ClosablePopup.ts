import { ActionButton } from '@/client/widgets/buttons/ActionButton';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import { type Content, elementOf } from '@/client/widgets/core/AbstractWidget';
import { Popup } from './Popup';

/** Shows any content above a close button. Content that is higher than the screen scrolls. */
export class ClosablePopup extends Popup {
  constructor(content: Content, label: string | null = null) {
    super(label);
    elementOf(content).classList.add('scrollableBox');
    this.addContent(
      content,
      new ActionPanel(new ActionButton({ key: 'UI.close', onTap: () => this.setVisible(false) })),
    );
  }
}
