/*
 * Wraps a styled `div` as a widget.
 */
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';

/** A line between paragraphs. */
export class Separator extends AbstractWidget {
  constructor() {
    super();
    const line = element('div', 'paragraphSeparator');
    // A `div` means nothing to screen readers without this role.
    line.setAttribute('role', 'separator');
    this.initWidget(line);
  }
}
