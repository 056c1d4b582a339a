import { type Content, elementOf } from '@/client/widgets/core/AbstractWidget';
import { CheckField } from './CheckField';

/** One radio button of a group. The buttons with the same name form the group. */
export class RadioButtonField extends CheckField {
  constructor(groupName: string, label: Content | null = null) {
    super('radio', 'customRadio', label && elementOf(label));
    this.input.name = groupName;
    if (label) elementOf(label).classList.add('customRadioLabel');
  }
}
