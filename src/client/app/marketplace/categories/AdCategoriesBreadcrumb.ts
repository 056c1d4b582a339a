import { formatter } from '@/client/utils/format/MobileFormatter';
import { message } from '@/client/utils/text/TranslationHelper';
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { ComponentEventHelper } from '@/client/widgets/core/ComponentEventHelper';
import { element } from '@/client/widgets/core/element';
import type { AdCategory } from '@/rest/model/marketplace/AdCategory';

/** The way down to the chosen category. Each step but the last leads back to its level. */
export class AdCategoriesBreadcrumb extends AbstractWidget {
  /** @param onLevel gets 0 for the top */
  constructor(private readonly onLevel: (level: number) => void) {
    super();
    this.initWidget(element('nav', 'breadcrumb'));
    this.element.setAttribute('aria-label', message('MARKETPLACE.categories'));
  }

  fill(path: readonly AdCategory[]): void {
    const names = [
      message('MARKETPLACE.mainCategory'),
      ...path.map((category) => formatter().formatName(category)),
    ];
    const items = names.flatMap((name, level) => {
      const item = element('span', 'breadcrumbItem', name);
      if (level === path.length) return [item];
      item.classList.add('anchor');
      ComponentEventHelper.addTapHandler(item, () => this.onLevel(level));
      return [item, element('span', 'breadcrumbSeparator', '›')];
    });
    this.element.replaceChildren(...items);
    this.setVisible(path.length > 0);
  }
}
