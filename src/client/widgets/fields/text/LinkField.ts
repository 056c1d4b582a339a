/*
 * Shows an address as a link, or as text alone if isLink refuses it. The address as given is kept
 * beside the anchor, because a refused one leaves no href from which getValue could read it.
 */
import { LinkData } from '@/client/model/LinkData';
import { element } from '@/client/widgets/core/element';
import { createBlock } from '@/client/widgets/core/parts';
import { Field } from '@/client/widgets/fields/Field';
import { isBlank, trimToEmpty } from '@/utils/MobileUtils';
import { isLink } from '@/utils/webAddress';

/** A link that opens outside the application. An unsafe address, such as a script, is shown as plain text. */
export class LinkField extends Field<LinkData> {
  private readonly anchor = element('a', 'labelFieldNormal');
  private url: string | null = null;

  constructor(address: string | null = null) {
    super();
    this.anchor.target = '_blank';
    this.anchor.rel = 'noopener';
    this.initWidget(createBlock('', this.anchor));
    if (!isBlank(address)) this.setLink({ url: address, text: address });
  }

  /** Null doesn't change the link. */
  setLink(link: LinkData | null): void {
    if (!link) return;
    const { url, text } = link;
    this.url = url;
    const target = trimToEmpty(url);
    // The refused case must clear the href, or a tap would still open the link that was set
    // before.
    if (isLink(target)) this.anchor.href = target;
    else this.anchor.removeAttribute('href');
    // With a blank text the address is shown, and getValue then returns it as the text too.
    this.anchor.textContent = isBlank(text) ? url : text;
  }

  override getValue(): LinkData | null {
    return LinkData.of(this.url, this.anchor.textContent);
  }

  override setValue(link: LinkData | null): void {
    this.setLink(link);
  }
}
