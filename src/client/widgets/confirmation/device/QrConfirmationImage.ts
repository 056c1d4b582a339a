/*
 * Shows a picture fetched from an address as the background of a box. `load` stores the address,
 * and both callbacks of the fetch compare theirs with the stored one, so a late answer for an
 * earlier address changes nothing. The reload button has its own state: neither `load` nor `clear`
 * hides it, only `setReload(false)` does.
 */
import { Icon } from '@/client/model/Icon';
import { message } from '@/client/utils/text/TranslationHelper';
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';
import { glyph } from '@/client/widgets/core/glyph';
import { createBlock } from '@/client/widgets/core/parts';
import { fetchBlob } from '@/rest/fetchBlob';
import { ResponseCallback } from '@/rest/ResponseCallback';

/** The QR code that the trusted phone scans. An invalid code fades behind a button that requests a new one. */
export class QrConfirmationImage extends AbstractWidget {
  private readonly image = element('div', 'qrConfirmationImg');
  private readonly reload = element('button', 'qrConfirmationReload');
  private address: string | null = null;

  constructor() {
    super();
    this.image.setAttribute('role', 'img');
    this.image.setAttribute('aria-label', message('DEVICES.scanQr'));
    this.reload.hidden = true;
    this.reload.append(glyph(Icon.RETRY, 'reload'), element('span', '', message('UI.tapToReload')));
    this.initWidget(createBlock('qrConfirmation', this.image, this.reload));
  }

  load(address: string): void {
    this.address = address;
    const show = (picture: string) => {
      if (!picture || this.address !== address) return;
      // The quotes and escapes from `JSON.stringify` keep a bracket or quote in the picture's text
      // from ending `url()` early.
      this.image.style.backgroundImage = `url(${JSON.stringify(picture)})`;
      this.image.style.backgroundColor = 'transparent';
    };
    const offerReload = () => this.address === address && this.setReload(true);
    fetchBlob(address, ResponseCallback.of(show, offerReload));
  }

  clear(): void {
    // Answers that are still under way no longer match, so they can't bring the picture back.
    this.address = null;
    this.image.removeAttribute('style');
  }

  setReload(isOffered: boolean): void {
    this.setDependentStyle('reload', isOffered);
    this.reload.hidden = !isOffered;
  }

  addReloadHandler(handler: () => void): void {
    this.reload.addEventListener('click', handler);
  }
}
