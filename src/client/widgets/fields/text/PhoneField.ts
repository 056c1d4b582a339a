import type { LinkData } from '@/client/model/LinkData';
import { LinkField } from './LinkField';

/** A telephone number that a tap dials. */
export class PhoneField extends LinkField {
  override setLink(link: LinkData | null): void {
    super.setLink(link && { url: `tel:${encode(link.text ?? '')}`, text: link.text });
  }
}

/** Only the plus of the country code keeps its meaning in the link. */
function encode(number: string): string {
  return encodeURIComponent(number.replace(/[\s-]/g, '')).replace(/^%2B/, '+');
}
