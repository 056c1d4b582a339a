import type { CustomField, CustomFieldValue } from '@/rest/model/common/CustomField';
import { AbstractCustomField, type CustomFieldHandlers } from './AbstractCustomField';
import type { Control } from './controls/Control';
import { createFilterControl } from './controls/createFilterControl';

/** A search filter for a custom field: a text, a range, a period or several options. */
export class CustomValueForSearchField extends AbstractCustomField<Control> {
  private title = '';

  constructor(definition: CustomField, handlers: CustomFieldHandlers = {}) {
    super(definition, createFilterControl(definition), handlers);
  }

  /** Null while the filter is empty. */
  override getValue(): CustomFieldValue | null {
    const filter = this.control.read();
    return filter && { ...filter, field: this.definition };
  }

  setLabel(text: string | null): void {
    this.title = text ?? '';
    this.innerField.setLabel(text);
    this.control.setPlaceholder?.(this.getExample());
  }

  getTitle(): string {
    return this.title;
  }
}
