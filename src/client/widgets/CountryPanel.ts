/*
 * Puts a flag before the country's name. The code is lowercased for the style name, so 'CH' gives
 * flag:ch.
 */
import { AbstractWidget } from './AbstractWidget';
import { element } from './element';

/** A country with its flag. */
export class CountryPanel extends AbstractWidget {
  constructor(code: string, name: string) {
    super();
    const panel = element('div', 'textEllipsis');
    panel.append(element('span', `flag flag:${code.toLowerCase()}`), element('span', 'label', name));
    this.initWidget(panel);
  }
}
