import { AbstractWidget, type Content, elementOf } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';
import { isBlank } from '@/utils/MobileUtils';
import { createBlock } from '../core/parts';
import { LabelField } from './text/LabelField';

/** Shows a title and, below it, a read-only value in the style of the fields around it. */
export class ReadOnlyWrapperWidget extends AbstractWidget {
  private readonly title = new LabelField();
  private readonly content = element('div', 'inputTextfield-readOnly');

  constructor(value: string | readonly Content[]) {
    super();
    const contents = typeof value === 'string' ? [new LabelField(value)] : value;
    this.content.append(...contents.map(elementOf));
    this.title.addStyleName('fieldLabel');
    this.initWidget(createBlock('readOnlyWrapper inputWrapper', this.title, this.content));
    this.setLabel(null);
  }

  setLabel(text: string | null): void {
    const isShown = !isBlank(text);
    this.title.setText(text);
    this.title.setVisible(isShown);
    this.element.classList.toggle('hasTitle', isShown);
  }

  /** Style names are applied to the value, not to the root. */
  override addStyleName(...names: string[]): void {
    this.content.classList.add(...names);
  }

  override removeStyleName(...names: string[]): void {
    this.content.classList.remove(...names);
  }
}
