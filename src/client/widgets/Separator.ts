/*
 * Shows an empty div as the line, whose role tells screen readers what it is.
 */
import { AbstractWidget } from './AbstractWidget';
import { element } from './element';

/** A line between paragraphs. */
export class Separator extends AbstractWidget {
  constructor() {
    super();
    const line = element('div', 'paragraphSeparator');
    line.setAttribute('role', 'separator');
    this.initWidget(line);
  }
}
