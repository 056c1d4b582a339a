import { type Content, elementOf } from '@/client/widgets/core/AbstractWidget';
import { CheckField } from './CheckField';

let groups = 0;

/** A name that no other group has: in one document, buttons of the same name clear each other. */
export function uniqueGroupName(name: string): string {
  groups += 1;
  return `${name}-${groups}`;
}

/** One of the buttons of a name, of which only one is ticked. */
export class RadioButtonField extends CheckField {
  constructor(groupName: string, label: Content | null = null) {
    super('radio', 'customRadio', label && elementOf(label));
    this.input.name = groupName;
    if (label) elementOf(label).classList.add('customRadioLabel');
  }
}
