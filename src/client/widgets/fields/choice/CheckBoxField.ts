import { element } from '@/client/widgets/core/element';
import { isBlank } from '@/utils/MobileUtils';
import { CheckField } from './CheckField';

/** A check box, with its text if it has one. */
export class CheckBoxField extends CheckField {
  constructor(label: string | null = null) {
    super('checkbox', 'check', isBlank(label) ? null : element('span', 'customCheckLabel', label ?? ''));
  }

  override setRequired(required: boolean): void {
    super.setRequired(required);
    this.input.setAttribute('aria-required', String(required));
  }
}
