/*
 * Wraps a `br` in a span, so that a line break is a widget.
 */
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';

export class LineBreak extends AbstractWidget {
  constructor() {
    super();
    this.initWidget(element('span', '', element('br')));
  }
}
