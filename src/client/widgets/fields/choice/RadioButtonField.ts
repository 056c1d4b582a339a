import { type Content, elementOf } from '@/client/widgets/core/AbstractWidget';
import { CheckField } from './CheckField';

/** One of the buttons of a name, of which only one is ticked. */
export class RadioButtonField extends CheckField {
  constructor(groupName: string, label: Content | null = null) {
    super('radio', 'customRadio', label && elementOf(label));
    this.input.name = groupName;
    if (label) elementOf(label).classList.add('customRadioLabel');
  }
}
