import type { CustomField, CustomFieldValue } from '@/rest/model/common/CustomField';
import { AbstractCustomField, type CustomFieldHandlers } from './AbstractCustomField';
import type { Control } from './controls/Control';
import { createFilterControl } from './controls/createFilterControl';

/** Searches by a custom field: by a text, a range, a period or several choices. */
export class CustomValueForSearchField extends AbstractCustomField<Control> {
  private title = '';

  constructor(definition: CustomField, handlers: CustomFieldHandlers = {}) {
    super(definition, createFilterControl(definition), handlers);
  }

  /** Null while it doesn't filter. */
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
