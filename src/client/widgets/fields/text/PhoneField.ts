import type { LinkData } from '@/client/model/LinkData';
import { LinkField } from './LinkField';

/** A phone number; a tap dials it. */
export class PhoneField extends LinkField {
  override setLink(link: LinkData | null): void {
    super.setLink(link && { url: `tel:${encode(link.text ?? '')}`, text: link.text });
  }
}

/** Encodes the number, except for the plus of its country code. */
function encode(number: string): string {
  return encodeURIComponent(number.replace(/[\s-]/g, '')).replace(/^%2B/, '+');
}
