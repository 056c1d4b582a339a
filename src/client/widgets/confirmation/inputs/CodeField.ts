import { element } from '@/client/widgets/core/element';
import { Field } from '@/client/widgets/fields/Field';
import { PlainTextField } from '@/client/widgets/fields/text/PlainTextField';

/** Base of the fields in which the user types a code. They can show more around the text box, such as a picture. */
export abstract class CodeField<T> extends Field<T> {
  protected readonly box = new PlainTextField();

  constructor(styleName: string, placeholder: string) {
    super();
    this.initWidget(element('div', styleName));
    this.box.setPlaceholder(placeholder);
    this.box.disableAutoCorrection();
  }

  protected override get marked(): Field<unknown> | null {
    return this.box;
  }
}
