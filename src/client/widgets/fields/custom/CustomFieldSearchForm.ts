import { areEqual } from '@/client/utils/customFields/fieldKinds';
import type { CustomField, CustomFieldValue } from '@/rest/model/common/CustomField';
import { AbstractFieldForm } from './AbstractFieldForm';
import { CustomValueForSearchField } from './CustomValueForSearchField';

/** The filters of a search by custom fields. */
export class CustomFieldSearchForm extends AbstractFieldForm<CustomValueForSearchField> {
  /** The filters that are set. Null if the form has no fields. */
  getValues(): CustomFieldValue[] | null {
    const fields = this.getFields();
    this.clearValidationErrors();
    return fields.length > 0 ? fields.flatMap((field) => field.getValue() ?? []) : null;
  }

  /** Filters without a value in the list are cleared. */
  setValues(values: readonly CustomFieldValue[] | null | undefined): void {
    for (const field of this.getFields()) {
      const own = values?.filter((value) => areEqual(field.definition, value.field));
      field.setValue(own?.pop() ?? null);
    }
  }

  protected override createField(definition: CustomField): CustomValueForSearchField | null {
    return this.addField(definition, () => new CustomValueForSearchField(definition, this.handlers));
  }
}
