import { AbstractWidget } from './widgets/AbstractWidget';
import { element } from './widgets/element';

class Probe extends AbstractWidget {
  constructor() {
    super();
    this.initWidget(element('div'));
  }
}
document.body.append(new Probe().element);
