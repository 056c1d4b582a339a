import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';
import { createBlock } from '../core/parts';

/** The star of a required field. It is hidden from screen readers, which read `aria-required` of the input. */
export class Required extends AbstractWidget {
  constructor() {
    super();
    const star = element('span', '', '*');
    star.setAttribute('aria-hidden', 'true');
    this.initWidget(star);
  }
}

/** The star, positioned at the right of a label. */
export function createRequiredMark(): HTMLElement {
  return createBlock('right', new Required());
}
