/*
 * Shows a picture of a card with either a hint or a notice below it. The owner of the widget
 * reports the reader's state through `setEnabled`, which switches the picture and the two texts
 * together. The notice, and the picture while the reader isn't known to be on, open the phone's
 * NFC settings when tapped.
 */
import { DeviceHelper } from '@/client/utils/device/DeviceHelper';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { messageHtml } from '@/client/utils/text/TranslationHelper';
import { NfcCardImage } from '@/client/widgets/cards/NfcCardImage';
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { ComponentEventHelper } from '@/client/widgets/core/ComponentEventHelper';
import { element } from '@/client/widgets/core/element';
import { createBlock } from '@/client/widgets/core/parts';
import { type Html, setContent } from '@/utils/Html';

/** Asks the user to hold a card to the phone or, while its NFC reader is off, links to the phone's settings. */
export class CardPrompt extends AbstractWidget {
  private readonly image = new NfcCardImage();
  private readonly picture = createBlock('nfcImage', this.image);
  private readonly hint = element('p', 'nfcLabel');
  private readonly disabledNotice = element('p', 'nfcLabel');
  /** Null until it's known whether the NFC reader is on. */
  private isEnabled: boolean | null = null;

  constructor(hint: Html) {
    super();
    this.initWidget(createBlock('form-noSpace', this.picture, this.hint, this.disabledNotice));
    setContent(this.hint, hint);
    setContent(this.disabledNotice, messageHtml('CONFIGURATION.error.nfcDisabled'));
    // Until the first `setEnabled` the hint is the text on show.
    this.disabledNotice.hidden = true;
    ComponentEventHelper.addTapHandler(this.disabledNotice, DeviceHelper.openNfcSettings);
    this.picture.addEventListener('click', () => {
      // Null counts as off here, so a tap before the state is known opens the settings too.
      if (!this.isEnabled) DeviceHelper.openNfcSettings();
    });
  }

  setEnabled(isEnabled: boolean): void {
    // The first call gets through, because null equals neither true nor false. Repeated reports of
    // the same state change nothing.
    if (isEnabled === this.isEnabled) return;
    this.isEnabled = isEnabled;
    const status = isEnabled ? 'enabled' : 'disabled';
    this.image.setEnabled(isEnabled);
    // Replaces the whole class attribute, so `nfcImage` must be repeated.
    this.picture.className = `nfcImage ${status}`;
    this.picture.setAttribute('status', status);
    this.hint.hidden = !isEnabled;
    this.disabledNotice.hidden = isEnabled;
    ScriptBridge.refreshScroll(true);
  }
}
