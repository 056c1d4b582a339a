import { element } from '@/client/widgets/core/element';
import { ContentHTML } from '@/client/widgets/display/ContentHTML';
import type { ContentItem } from '@/rest/model/common/MobileData';
import { Html } from '@/utils/Html';
import { isBlank } from '@/utils/MobileUtils';

/** What the platform's administration shows above or below the forms of guests; empty when it wrote nothing. */
export function createServerContent(
  styleName: 'customHeader' | 'customFooter',
  item: ContentItem | undefined,
): HTMLElement {
  const container = element('div', `${styleName}Container`);
  if (item && !isBlank(item.content)) {
    const content = new ContentHTML(Html.trust(item.content ?? ''));
    content.addStyleName(styleName);
    container.append(content.element);
  }
  return container;
}
