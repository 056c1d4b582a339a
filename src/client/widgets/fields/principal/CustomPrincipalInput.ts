/*
 * Wraps the input of a custom field so that its value can be read and set as a string. Both
 * directions convert between that string and the value of the inner field, which alone holds the
 * state.
 */
import { toCustomFieldValue, toStringValue } from '@/client/utils/customFields/valueTexts';
import { CustomValueField } from '@/client/widgets/fields/custom/CustomValueField';
import { Field } from '@/client/widgets/fields/Field';
import type { CustomField } from '@/rest/model/common/CustomField';

export interface CustomPrincipalOptions {
  readonly hint: string | null;
  readonly onChange: () => void;
  readonly onEnter: () => void;
}

/** A custom field that identifies users, with its value as a text. */
export class CustomPrincipalInput extends Field<string> {
  private readonly field: CustomValueField;

  constructor(definition: CustomField, { hint, onChange, onEnter }: CustomPrincipalOptions) {
    super();
    // The same callback serves both events, so the owner hears of a change while the user is still
    // typing.
    this.field = new CustomValueField(definition, { onChange, onInstantChange: onChange });
    this.field.addEnterHandler(onEnter);
    if (hint) this.field.setHint(hint, true);
    // Not every control has to contain an input, so a missing one is skipped.
    this.field.element.querySelector('input')?.setAttribute('aria-label', definition.name ?? '');
    this.initWidget(this.field);
  }

  override getValue(): string {
    return toStringValue(this.field.getValue());
  }

  override setValue(text: string | null): void {
    this.field.setValue(toCustomFieldValue(text, this.field.definition));
  }

  protected override get marked(): Field<unknown> | null {
    return this.field;
  }
}
