import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';

/** A country with its flag. */
export class CountryPanel extends AbstractWidget {
  constructor(code: string, name: string) {
    super();
    const panel = element('div', 'textEllipsis');
    panel.append(element('span', `flag flag:${code.toLowerCase()}`), element('span', 'label', name));
    this.initWidget(panel);
  }
}
