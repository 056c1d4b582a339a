/*
 * Builds identical empty blades inside a panel hidden from screen readers; whoever shows it has to
 * name the wait, as `LoadingPanel` does.
 */
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';

const BLADES = 12;

export class Spinner extends AbstractWidget {
  constructor() {
    super();
    const blades = Array.from({ length: BLADES }, () => element('div', 'spinner-blade'));
    const panel = element('div', '', ...blades);
    panel.setAttribute('aria-hidden', 'true');
    this.initWidget(panel);
  }
}
