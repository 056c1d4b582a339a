import type { LinkData } from '@/client/model/LinkData';
import { isBlank } from '@/utils/MobileUtils';
import { element } from './element';
import { Field } from './Field';

/** A link that opens outside the application. */
export class LinkField extends Field<LinkData> {
  private readonly anchor = element('a', 'labelFieldNormal');

  constructor(address: string | null = null) {
    super();
    this.anchor.target = '_blank';
    this.anchor.rel = 'noopener';
    const panel = element('div');
    panel.append(this.anchor);
    this.initWidget(panel);
    if (!isBlank(address)) this.setLink(this.toLink(address ?? ''));
  }

  /** Nothing to show leaves the link as it is. */
  setLink(link: LinkData | null): void {
    if (!link) return;
    const { url, text } = link;
    this.anchor.href = url ?? '';
    this.anchor.textContent = isBlank(text) ? url : text;
  }

  override getValue(): LinkData | null {
    const url = this.anchor.getAttribute('href');
    const text = this.anchor.textContent;
    return isBlank(url) && isBlank(text) ? null : { url, text };
  }

  override setValue(link: LinkData | null): void {
    this.setLink(link);
  }

  /** What the field shows for an address alone. */
  protected toLink(url: string): LinkData {
    return { url, text: null };
  }
}
