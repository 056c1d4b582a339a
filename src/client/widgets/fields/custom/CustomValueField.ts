import { CssClassPrefix } from '@/client/model/CssClassPrefix';
import { getEditType } from '@/client/utils/customFields/fieldKinds';
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { IntegerField } from '@/client/widgets/fields/numbers/IntegerField';
import { TextField } from '@/client/widgets/fields/text/TextField';
import { FileUploadField } from '@/client/widgets/upload/FileUploadField';
import type { HasUpload } from '@/client/widgets/upload/HasUpload';
import type { CustomField, CustomFieldValue } from '@/rest/model/common/CustomField';
import type { CustomFieldTypeEnum } from '@/rest/model/enums';
import { isBlank } from '@/utils/MobileUtils';
import { AbstractCustomField, type CustomFieldHandlers } from './AbstractCustomField';
import type { ValueControl } from './controls/Control';
import { createValueControl } from './controls/createValueControl';

export interface CustomValueOptions extends CustomFieldHandlers {
  readonly applyDefaults?: boolean;
  /** Runs after a scan into a field that submits after scanning. */
  readonly scanCommand?: (() => void) | null;
}

const TYPED: readonly (CustomFieldTypeEnum | null)[] = [
  'string',
  'text',
  'url',
  'richText',
  'integer',
  'decimal',
  'date',
];

/** Edits the value of a custom field. The constructor throws if no control supports the definition. */
export class CustomValueField extends AbstractCustomField<ValueControl> implements HasUpload {
  private isReadOnly = false;

  constructor(definition: CustomField, options: CustomValueOptions = {}) {
    super(definition, createValueControl(definition, options.scanCommand), options);
    const { id, internalName, required = false } = definition;
    this.setRequired(required);
    const key = EntityHelper.getInternalNameOrId(definition);
    this.setPropertyNames(key ? [key] : []);
    this.addStyleName(CssClassPrefix.getCssClass(CssClassPrefix.CUSTOM_FIELD, internalName, id));
    if (options.applyDefaults) this.applyDefaultValue();
  }

  /** An empty field returns a value with nothing but the definition. */
  override getValue(): CustomFieldValue {
    return { ...this.control.read(), field: this.definition };
  }

  override setValue(value: CustomFieldValue | null): void {
    super.setValue(value);
    if (this.isReadOnly) this.control.setReadOnly();
  }

  /** Does nothing if the default can't be parsed. */
  applyDefaultValue(): void {
    this.control.applyDefault?.();
    if (this.isReadOnly) this.control.setReadOnly();
  }

  setLabel(text: string | null): void {
    this.innerField.setLabel(text);
    this.setHint(null, false);
  }

  /** @param orLabel whether a field that has no placeholder shows the text as its label */
  setHint(text: string | null, orLabel: boolean): void {
    const hint = [text, this.getExample()].filter((part) => !isBlank(part)).join(' - ');
    if (this.control.setPlaceholder) this.control.setPlaceholder(hint);
    else if (orLabel) this.setLabel(text);
  }

  /** This can't be undone. */
  setReadOnly(): void {
    this.isReadOnly = true;
    this.setRequired(false);
    this.control.setReadOnly();
  }

  /**
   * Clears an integer field and lets it return the typed text in `stringValue`. Fields of other types don't change.
   */
  enableTextValue(): void {
    const field = this.innerField;
    if (field instanceof IntegerField && !field.hasTextValue()) field.enableTextValue();
  }

  /**
   * The value was refused. If it is the stored one, it may contain an option that is no longer offered, which the user
   * can't see or untick. So from now on, send only what the field shows.
   */
  override setError(isWrong: boolean): void {
    super.setError(isWrong);
    if (isWrong) this.dropStored();
  }

  /** Works only for fields with a single line of text. */
  addEnterHandler(command: () => void): void {
    if (this.innerField instanceof TextField) this.innerField.addEnterHandler(command);
  }

  /** Whether the value is chosen, ticked or uploaded instead of typed. */
  isNonTextType(): boolean {
    return !TYPED.includes(getEditType(this.definition));
  }

  hasPendingUploads(): boolean {
    return this.innerField instanceof FileUploadField && this.innerField.hasPendingUploads();
  }

  async retryUploads(): Promise<void> {
    if (this.innerField instanceof FileUploadField) await this.innerField.retryUploads();
  }
}
