/*
 * Builds a popup from a message and a list of button options, wrapping each handler so that a tap
 * also closes the popup. A button without a handler just closes it.
 */
import { ActionButton, type ActionButtonOptions } from '@/client/widgets/buttons/ActionButton';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import { LabelField } from '@/client/widgets/fields/text/LabelField';
import { Popup } from './Popup';

/** A message or a question with buttons. Each button closes the popup before its handler runs. */
export abstract class MessagePopup extends Popup {
  constructor(message: string, buttons: readonly ActionButtonOptions[]) {
    super(message);
    const label = new LabelField(message);
    label.element.className = 'infoBox infoBoxLabelMediumCenter';
    const actions = new ActionPanel();
    for (const { onTap, ...options } of buttons) {
      const close = () => {
        // The order matters: `setVisible(false)` hides whichever popup is open, so running it
        // after the handler would close a popup that the handler had just opened.
        this.setVisible(false);
        onTap?.();
      };
      actions.add(new ActionButton({ ...options, onTap: close }));
    }
    this.addContent(label, actions);
    this.addStyleName('confirmPopup');
  }
}
