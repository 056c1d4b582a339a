import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';

export class LineBreak extends AbstractWidget {
  constructor() {
    super();
    const line = element('span');
    line.append(element('br'));
    this.initWidget(line);
  }
}
