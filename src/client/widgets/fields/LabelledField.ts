import { createBlock } from '@/client/widgets/core/parts';
import { Html, setContent } from '@/utils/Html';
import { uniqueName } from '../core/uniqueName';
import { Field } from './Field';
import { LabelField } from './text/LabelField';

/** A field that begins with the required mark and a label. Subclasses add the input after them. */
export abstract class LabelledField<T> extends Field<T> {
  protected readonly label = new LabelField('', 'label');

  /** @param kind further style names for the root, besides "inputWrapper" */
  constructor(kind = '') {
    super();
    this.label.element.id = uniqueName('label');
    this.label.addStyleName('fieldLabel');
    this.label.setVisible(false);
    this.initWidget(createBlock(`inputWrapper ${kind}`.trim(), this.getRightContainer(), this.label));
  }

  setLabel(text: string | Html | null): void {
    setContent(this.label.element, text ?? '');
    const isShown = !Html.of(text ?? '').isBlank();
    this.label.setVisible(isShown);
    this.element.classList.toggle('hasTitle', isShown);
  }
}
