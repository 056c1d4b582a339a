/*
 * Wraps a br in a span, which serves as the widget's element.
 */
import { AbstractWidget } from './AbstractWidget';
import { element } from './element';

export class LineBreak extends AbstractWidget {
  constructor() {
    super();
    const line = element('span');
    line.append(element('br'));
    this.initWidget(line);
  }
}
