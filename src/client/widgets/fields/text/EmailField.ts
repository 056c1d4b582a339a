import type { LinkData } from '@/client/model/LinkData';
import { LinkField } from './LinkField';

/** An e-mail address; a tap opens a new mail to it. */
export class EmailField extends LinkField {
  override setLink(link: LinkData | null): void {
    super.setLink(link && { url: `mailTo:${encode(link.url ?? '')}`, text: link.text });
  }
}

/** Encoded, so that an address like "a@b?bcc=c" can't fill in more than the recipient. */
function encode(address: string): string {
  return address.trim().split('@').map(encodeURIComponent).join('@');
}
