/*
 * Extends the form for values so that a section's heading goes in front of the first field created
 * for it. The base class creates the field and adds it to the panel, and only then is the heading
 * placed.
 */
import type { FormPanel } from '@/client/widgets/forms/FormPanel';
import type { CustomField } from '@/rest/model/common/CustomField';
import { CustomFieldForm } from './CustomFieldForm';
import type { CustomValueField } from './CustomValueField';

/** A form that adds the heading of each section before its first field. */
export class SectionedFieldForm extends CustomFieldForm {
  private readonly sectionIds = new Set<string | undefined>();

  constructor(private readonly formPanel: FormPanel) {
    super(formPanel);
  }

  protected override createCustomField(definition: CustomField): CustomValueField | null {
    const field = super.createCustomField(definition);
    const { section } = definition;
    // A definition without a widget doesn't use up its section: the heading waits for the next
    // field that is created.
    if (field && section && !this.sectionIds.has(section.id)) {
      this.sectionIds.add(section.id);
      field.element.before(this.formPanel.addSection(section.name ?? '', section.informationText));
    }
    return field;
  }
}
