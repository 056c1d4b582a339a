import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';

const BLADES = 12;

export class Spinner extends AbstractWidget {
  constructor() {
    super();
    const panel = element('div');
    panel.setAttribute('aria-hidden', 'true');
    panel.append(...Array.from({ length: BLADES }, () => element('div', 'spinner-blade')));
    this.initWidget(panel);
  }
}
