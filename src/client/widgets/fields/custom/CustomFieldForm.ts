import { isAnyProfileField } from '@/client/utils/customFields/profileFields';
import { toCustomFieldValues, toStringValues } from '@/client/utils/customFields/valueMaps';
import { isEmpty } from '@/client/utils/customFields/valueTexts';
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import type { FormPanel } from '@/client/widgets/forms/FormPanel';
import type { HasUpload } from '@/client/widgets/upload/HasUpload';
import type { CustomField, CustomFieldValue } from '@/rest/model/common/CustomField';
import type { CustomValues } from '@/rest/model/common/CustomValues';
import type { Maybe } from '@/utils/Maybe';
import { AbstractFieldForm } from './AbstractFieldForm';
import { CustomValueField } from './CustomValueField';

/** Edits the values of custom fields. */
export class CustomFieldForm extends AbstractFieldForm<CustomValueField> implements HasUpload {
  private onFieldAdded: ((field: CustomValueField) => void) | null = null;
  /** The stored values. Null in forms for something new. */
  private stored: readonly CustomFieldValue[] | null = null;

  /** @param scanCommand submits the form after the user has scanned a code, if the field's definition says so */
  constructor(
    panel: FormPanel | HTMLElement,
    private readonly scanCommand: (() => void) | null = null,
  ) {
    super(panel);
  }

  static valueMatcher(definition: CustomField, value: CustomFieldValue): boolean {
    return EntityHelper.areSame(definition, value.field);
  }

  /** The handler can adjust each new field before the field gets its default value. */
  setFieldAddedHandler(handler: (field: CustomValueField) => void): void {
    this.onFieldAdded = handler;
  }

  /** Fills the form for something stored or, with `isNew`, for something new, which gets the default values. */
  showFields(
    definitions: Maybe<readonly CustomField[]>,
    values: readonly CustomFieldValue[],
    isNew: boolean,
  ): void {
    this.stored = isNew ? null : values;
    this.setFields(definitions);
    this.setCustomValues(values);
    if (!isNew) for (const field of this.getFields()) field.keepStored();
  }

  /**
   * The values to save. A form that edits something stored sends only those that the user changed, and those of
   * required switches that have no stored value.
   */
  getChangedValues(): CustomFieldValue[] {
    return this.getFields()
      .filter((field) => field.isChanged() || this.isAnsweredBySaving(field))
      .map((field) => field.getValue());
  }

  /** Shows the user's changes again in fields that were filled anew. */
  restoreChanges(values: readonly CustomFieldValue[]): void {
    this.setCustomValues(values);
    for (const field of this.getFields()) {
      if (values.some((value) => CustomFieldForm.valueMatcher(field.definition, value))) field.dropStored();
    }
  }

  /**
   * Returns the stored values with the user's changes. A stored value stays as it is if the form has no field for it,
   * or if the user didn't change the field.
   */
  mergeInto(texts: Maybe<CustomValues>): CustomValues | undefined {
    const changed = this.getChangedValues();
    return changed.length > 0 ? { ...texts, ...toStringValues(changed) } : (texts ?? undefined);
  }

  /** Whether these stored values already have the user's changes. */
  isSavedIn(texts: Maybe<CustomValues>): boolean {
    const definitions = this.getFields().map(({ definition }) => definition);
    // The server may name an option by its internal name, and the form by its id. An option that is no longer offered
    // isn't read, but is stored all the same.
    const stored = toStringValues(toCustomFieldValues(definitions, texts));
    const changes = Object.entries(toStringValues(this.getChangedValues()));
    return changes.every(([name, text]) => (stored[name] || texts?.[name] || '') === (text ?? ''));
  }

  /** One value for each widget, including empty and hidden ones. Null if the form has no widgets. */
  getCustomValues(): CustomFieldValue[] | null {
    const fields = this.getFields();
    return fields.length > 0 ? fields.map((field) => field.getValue()) : null;
  }

  /** @param hide whether to remove the filled widgets from the panel; they keep their values */
  setCustomValues(
    values: readonly CustomFieldValue[] | null | undefined,
    hide = false,
    matches = CustomFieldForm.valueMatcher,
  ): void {
    for (const value of values ?? []) {
      for (const field of this.getFields().filter(({ definition }) => matches(definition, value))) {
        field.setValue(value);
        if (hide) field.removeFromParent();
      }
    }
  }

  /** A field without a value is removed, as there would be nothing to read. */
  showAsReadOnly(field: CustomValueField): void {
    if (isEmpty(field.getValue())) field.removeFromParent();
    else field.setReadOnly();
  }

  /** Finds a built-in field, such as the name. It has no id, unlike a custom field with the same internal name. */
  findOwn(name: string): CustomValueField | undefined {
    return this.getFields().find(({ definition }) => !definition.id && definition.internalName === name);
  }

  hasPendingUploads(): boolean {
    return this.getFields().some((field) => field.hasPendingUploads());
  }

  retryUploads(): Promise<unknown> {
    return Promise.all(this.getFields().map((field) => field.retryUploads()));
  }

  protected override createField(definition: CustomField): CustomValueField | null {
    return this.createCustomField(definition);
  }

  protected createCustomField(definition: CustomField): CustomValueField | null {
    const { handlers, onFieldAdded, scanCommand } = this;
    // For profile fields, the application writes the stored value into the definition as its default.
    const hasDefault = !this.stored || isAnyProfileField(definition);
    const options = { ...handlers, scanCommand, applyDefaults: hasDefault && !onFieldAdded };
    const field = this.addField(definition, () => new CustomValueField(definition, options));
    if (field && onFieldAdded) {
      onFieldAdded(field);
      if (hasDefault) field.applyDefaultValue();
    }
    return field;
  }

  /**
   * A required switch without a stored value shows "No", so saving must send that, even if the user didn't touch it.
   */
  private isAnsweredBySaving(field: CustomValueField): boolean {
    const { definition } = field;
    const isAnswer = (value: CustomFieldValue) =>
      CustomFieldForm.valueMatcher(definition, value) && !isEmpty(value);
    return definition.type === 'boolean' && field.isRequired() && this.stored?.some(isAnswer) === false;
  }
}
