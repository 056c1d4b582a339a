import { message } from '@/client/utils/text/TranslationHelper';
import { CancellablePopup } from '@/client/widgets/popups/CancellablePopup';
import { popupTitle } from '@/client/widgets/popups/popupTitle';
import { NfcCardImage } from './NfcCardImage';

/** Shown while the phone reads a card. */
export class HoldCardPopup extends CancellablePopup {
  constructor() {
    const text = message('UI.holdNfcCardTip');
    const image = new NfcCardImage();
    image.setEnabled(true);
    image.element.className = 'nfcImage-small';
    super(text, popupTitle(text), image);
    // Whoever holds a card to the phone easily touches the screen beside the popup.
    this.closesOnOutsideClick = false;
  }
}
