import { formatter } from '@/client/utils/format/MobileFormatter';
import type { Entity } from '@/rest/model/common/Entity';
import { AbstractWidget } from '../core/AbstractWidget';
import { ComponentEventHelper } from '../core/ComponentEventHelper';
import { element } from '../core/element';

/** The path to a category. Each step but the last opens its level again. Hidden at the top level. */
export class Breadcrumb extends AbstractWidget {
  /** @param onLevel called with the level to open, 0 for the top */
  constructor(
    private readonly topName: string,
    label: string,
    private readonly onLevel: (level: number) => void,
  ) {
    super();
    this.initWidget(element('nav', 'breadcrumb'));
    this.element.setAttribute('aria-label', label);
  }

  fill(path: readonly Entity[]): void {
    const names = [this.topName, ...path.map((category) => formatter().formatName(category))];
    const items = names.flatMap((name, level) => {
      const item = element('span', 'breadcrumbItem', name);
      if (level === path.length) return [item];
      item.classList.add('anchor');
      ComponentEventHelper.addTapHandler(item, () => this.onLevel(level));
      const separator = element('span', 'breadcrumbSeparator', '›');
      separator.setAttribute('aria-hidden', 'true');
      return [item, separator];
    });
    this.element.replaceChildren(...items);
    this.setVisible(path.length > 0);
  }
}
