import type { LinkData } from '@/client/model/LinkData';
import { LinkField } from './LinkField';

/** An e-mail address that a tap writes to. */
export class EmailField extends LinkField {
  override setLink(link: LinkData | null): void {
    super.setLink(link && { url: `mailTo:${link.url ?? ''}`, text: link.text });
  }
}
