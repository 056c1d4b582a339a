/*
 * Shows the tip for holding a card, as title and as screen reader label, above a small card
 * picture and the inherited cancel button.
 */
import { message } from '@/client/utils/text/TranslationHelper';
import { NfcCardImage } from '@/client/widgets/images/NfcCardImage';
import { CancellablePopup } from './CancellablePopup';
import { popupTitle } from './popupTitle';

/** Stands while the phone reads a card. */
export class HoldCardPopup extends CancellablePopup {
  constructor() {
    const text = message('UI.holdNfcCardTip');
    const image = new NfcCardImage();
    image.element.className = 'nfcImage-small';
    super(text, popupTitle(text), image);
  }
}
