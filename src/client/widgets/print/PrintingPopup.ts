/*
 * Shows a spinner and a request to wait, with the inherited cancel button below. `show` creates a
 * new popup for each print and returns it, so that the caller can close it when the print ends.
 */
import { message } from '@/client/utils/text/TranslationHelper';
import { element } from '@/client/widgets/core/element';
import { Spinner } from '@/client/widgets/display/progress/Spinner';
import { CancellablePopup } from '@/client/widgets/popups/CancellablePopup';
import { popupTitle } from '@/client/widgets/popups/popupTitle';
import { createBlock } from '../core/parts';

/** Shown while a receipt is being sent to the printer. */
export class PrintingPopup extends CancellablePopup {
  constructor() {
    const title = message('UI.printing');
    const progress = createBlock(
      'printingProgress',
      new Spinner(),
      element('div', '', message('UI.printingWait')),
    );
    super(title, popupTitle(title), progress);
  }

  static show(onCancel: (() => void) | null = null): PrintingPopup {
    const popup = new PrintingPopup();
    // Set before the popup is visible, so that a tap on cancel finds its command. With null,
    // cancelling just closes the popup.
    popup.setCancelCommand(onCancel);
    popup.setVisible(true);
    return popup;
  }
}
