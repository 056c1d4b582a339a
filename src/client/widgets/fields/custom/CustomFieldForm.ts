import { isAnyProfileField } from '@/client/utils/customFields/profileFields';
import { toStringValues } from '@/client/utils/customFields/valueMaps';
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
  /** Null in forms for something new. */
  private stored: readonly CustomFieldValue[] | null = null;

  /** @param scanCommand runs after a scan into a field that asks for it */
  constructor(
    panel: FormPanel | HTMLElement,
    private readonly scanCommand: (() => void) | null = null,
  ) {
    super(panel);
  }

  static valueMatcher(definition: CustomField, value: CustomFieldValue): boolean {
    return EntityHelper.areSame(definition, value.field);
  }

  /** The handler may adjust each new widget before that gets its default. */
  setFieldAddedHandler(handler: (field: CustomValueField) => void): void {
    this.onFieldAdded = handler;
  }

  /**
   * Fills the form for something stored or, with `isNew`, for something new. Only what is new gets the defaults of the
   * fields.
   */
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

  /** What a save sends: of something stored, the values that the user has changed. */
  getChangedValues(): CustomFieldValue[] {
    return this.getFields()
      .filter((field) => field.isChanged() || this.isAnsweredBySaving(field))
      .map((field) => field.getValue());
  }

  /** The texts as a save sends them. Those that no field shows, or whose field the user left alone, stay as they came. */
  mergeInto(texts: Maybe<CustomValues>): CustomValues | undefined {
    const changed = this.getChangedValues();
    return changed.length > 0 ? { ...texts, ...toStringValues(changed) } : (texts ?? undefined);
  }

  /** One for each widget, also for the empty and the hidden; null without any widget. */
  getCustomValues(): CustomFieldValue[] | null {
    const fields = this.getFields();
    return fields.length > 0 ? fields.map((field) => field.getValue()) : null;
  }

  /** @param hide the filled widgets leave the panel, and keep their values */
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

  /** Without a value there is nothing to read. */
  showAsReadOnly(field: CustomValueField): void {
    if (isEmpty(field.getValue())) field.removeFromParent();
    else field.setReadOnly();
  }

  /** A built-in field. A custom field may have the same name; it has an id. */
  findOwn(name: string): CustomValueField | undefined {
    return this.getFields().find(({ definition }) => !definition.id && definition.internalName === name);
  }

  hasPendingUploads(): boolean {
    return this.getFields().some((field) => field.hasPendingUploads());
  }

  protected override createField(definition: CustomField): CustomValueField | null {
    return this.createCustomField(definition);
  }

  protected createCustomField(definition: CustomField): CustomValueField | null {
    const { handlers, onFieldAdded, scanCommand } = this;
    // The application's own definitions hold what is stored as their default.
    const hasDefault = !this.stored || isAnyProfileField(definition);
    const options = { ...handlers, scanCommand, applyDefaults: hasDefault && !onFieldAdded };
    const field = this.addField(definition, () => new CustomValueField(definition, options));
    if (field && onFieldAdded) {
      onFieldAdded(field);
      if (hasDefault) field.applyDefaultValue();
    }
    return field;
  }

  /** A required switch shows "no" where nothing is stored: the user must not have to turn it on and off to say so. */
  private isAnsweredBySaving(field: CustomValueField): boolean {
    const { definition } = field;
    const isAnswer = (value: CustomFieldValue) =>
      CustomFieldForm.valueMatcher(definition, value) && !isEmpty(value);
    return definition.type === 'boolean' && field.isRequired() && this.stored?.some(isAnswer) === false;
  }
}
