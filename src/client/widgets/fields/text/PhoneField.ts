import type { LinkData } from '@/client/model/LinkData';
import { LinkField } from './LinkField';

/** A telephone number that a tap dials. */
export class PhoneField extends LinkField {
  override setLink(link: LinkData | null): void {
    super.setLink(link && { url: `tel:${(link.text ?? '').replace(/[\s-]/g, '')}`, text: link.text });
  }
}
