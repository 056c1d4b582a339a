/*
 * Shows the custom fields of a record by section, all of them locked after `view`, or locked as
 * the server demands after `edit`. While fields are created, `createCustomField` adds a header for
 * each section it meets for the first time. Afterwards `lock` makes fields read-only and removes
 * headers that have lost their fields. `getRecord` merges the current values into the record that
 * `edit` received.
 */
import { toCustomFieldValues } from '@/client/utils/customFields/valueMaps';
import { restrictFieldToValue } from '@/client/utils/customFields/valueOptions';
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { message } from '@/client/utils/text/TranslationHelper';
import { CustomFieldForm } from '@/client/widgets/fields/custom/CustomFieldForm';
import type { CustomValueField } from '@/client/widgets/fields/custom/CustomValueField';
import type { FormPanel } from '@/client/widgets/forms/FormPanel';
import type { CustomField, CustomFieldValue } from '@/rest/model/common/CustomField';
import type { RecordData, RecordType, RecordValues } from '@/rest/model/operations/CustomRecord';

const NO_SECTION = 'fields';

const getSectionKey = ({ section }: CustomField) => section?.id ?? NO_SECTION;

/** The fields of a record, under the headers of their sections. */
export class RecordForm extends CustomFieldForm {
  /**
   * Null marks a section that the type doesn't know. Its fields are shown without a header.
   */
  private readonly headers = new Map<string, HTMLElement | null>();
  private record: RecordValues = {};

  constructor(
    private readonly formPanel: FormPanel,
    private readonly type: RecordType,
  ) {
    super(formPanel);
  }

  view(values: readonly CustomFieldValue[]): void {
    // The fields come from the values themselves, and have to exist before the values can be set.
    this.setFields(values.map(restrictFieldToValue));
    this.setCustomValues(values);
    this.lock(() => true);
  }

  edit({ fields, record = {}, binaryValues, editableFields = [] }: RecordData, isNew: boolean): void {
    this.record = record;
    this.showFields(fields, toCustomFieldValues(fields, record.customValues, binaryValues), isNew);
    // A new record has no locked fields, whatever the list says. For an existing one, an empty or
    // missing list locks them all.
    this.lock((definition) => !isNew && !EntityHelper.matchesAny(editableFields, definition));
  }

  getRecord(): RecordValues {
    return { ...this.record, customValues: this.mergeInto(this.record.customValues) };
  }

  protected override createCustomField(definition: CustomField): CustomValueField | null {
    const key = getSectionKey(definition);
    // The check uses `has`, because null is a valid entry. The header is added before the field is
    // created, so that it comes first.
    if (!this.headers.has(key)) this.headers.set(key, this.addHeader(key));
    return super.createCustomField(definition);
  }

  private addHeader(key: string): HTMLElement | null {
    if (key === NO_SECTION) return this.formPanel.addSection(message('RECORDS.fields'));
    const section = this.type.sections?.find(({ id }) => id === key);
    return section ? this.formPanel.addSection(section.name ?? '', section.informationText) : null;
  }

  /** Locked fields without a value are removed, and so are headers without fields. */
  private lock(isLocked: (definition: CustomField) => boolean): void {
    for (const field of this.getFields()) {
      if (isLocked(field.definition)) this.showAsReadOnly(field);
    }
    // Checked only after the loop, as locking may have detached elements. If a section has two
    // fields and both are locked and empty, none is left here and its header goes.
    const shown = this.getFields().filter((field) => field.element.parentElement);
    for (const [key, header] of this.headers) {
      if (!shown.some(({ definition }) => getSectionKey(definition) === key)) header?.remove();
    }
  }
}
