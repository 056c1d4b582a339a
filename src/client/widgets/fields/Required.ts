import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';

/** The star of a field that must be filled in. Screen readers hear it from the input. */
export class Required extends AbstractWidget {
  constructor() {
    super();
    const star = element('span', '', '*');
    star.setAttribute('aria-hidden', 'true');
    this.initWidget(star);
  }
}
