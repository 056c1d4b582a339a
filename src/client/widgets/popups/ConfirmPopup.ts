import type { ActionButtonOptions } from '@/client/widgets/buttons/ActionButton';
import { isBlank } from '@/utils/MobileUtils';
import { MessagePopup } from './MessagePopup';

export interface ConfirmPopupOptions {
  readonly message: string;
  /** The text of the confirm button; "Yes" if it is blank. */
  readonly confirmLabel?: string | null;
  /** The text of the cancel button; "No" if it is blank. */
  readonly cancelLabel?: string | null;
  readonly onConfirm?: (() => void) | null;
  readonly onCancel?: (() => void) | null;
}

export class ConfirmPopup extends MessagePopup {
  constructor({ message, confirmLabel, cancelLabel, onConfirm, onCancel }: ConfirmPopupOptions) {
    super(message, [
      { ...labelOf(confirmLabel, 'confirm', 'LOGIN.yes'), onTap: () => onConfirm?.() },
      { ...labelOf(cancelLabel, 'cancel', 'LOGIN.no'), onTap: () => onCancel?.(), isSecondary: true },
    ]);
  }
}

function labelOf(
  text: string | null | undefined,
  id: string,
  key: 'LOGIN.yes' | 'LOGIN.no',
): ActionButtonOptions {
  return isBlank(text) ? { key } : { text: text ?? '', id };
}
