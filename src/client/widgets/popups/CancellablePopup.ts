/*
 * Puts a cancel button below the contents that a subclass passes in. The command can be set or
 * replaced after construction, because it is looked up at the time of the tap.
 */
import { ActionButton } from '@/client/widgets/buttons/ActionButton';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { Popup } from './Popup';

/** Base of the popups that show a running task, which the user can cancel. */
export abstract class CancellablePopup extends Popup {
  private cancelCommand: (() => void) | null = null;

  constructor(label: string, ...contents: readonly Content[]) {
    super(label);
    const actions = new ActionPanel(new ActionButton({ key: 'UI.cancel', onTap: () => this.doCancel() }));
    actions.addFormStyle('noSpace');
    this.addContent(...contents, actions);
  }

  setCancelCommand(command: (() => void) | null): void {
    this.cancelCommand = command;
  }

  doCancel(): void {
    // Hiding closes whichever popup is open, so it comes first: a popup opened by the command
    // would otherwise be closed at once.
    this.setVisible(false);
    this.cancelCommand?.();
  }
}
