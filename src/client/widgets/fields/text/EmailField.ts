import type { LinkData } from '@/client/model/LinkData';
import { LinkField } from './LinkField';

/** An e-mail address that a tap writes to. */
export class EmailField extends LinkField {
  override setLink(link: LinkData | null): void {
    super.setLink(link && { url: `mailTo:${encode(link.url ?? '')}`, text: link.text });
  }
}

/** An address like "a@b?bcc=c" must not fill in more of the mail than its recipient. */
function encode(address: string): string {
  return address.trim().split('@').map(encodeURIComponent).join('@');
}
