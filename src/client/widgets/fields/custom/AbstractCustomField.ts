import type { Registration } from '@/client/widgets/core/WidgetEvent';
import { Field } from '@/client/widgets/fields/Field';
import type { CustomField, CustomFieldValue } from '@/rest/model/common/CustomField';
import { firstPresent } from '@/utils/MobileUtils';
import type { Control, InnerField } from './controls/Control';

export interface CustomFieldHandlers {
  /** Text fields never call this handler. */
  readonly onChange?: (() => void) | null;
  /** For fields with a single line of text: runs once the user has stopped typing. */
  readonly onInstantChange?: (() => void) | null;
}

const NOTHING_TO_END: Registration = () => {};

/** A custom field, which the server defined: its control suits the definition, and converts the server's values. */
export abstract class AbstractCustomField<C extends Control> extends Field<CustomFieldValue> {
  constructor(
    readonly definition: CustomField,
    protected readonly control: C,
    { onChange, onInstantChange }: CustomFieldHandlers,
  ) {
    super();
    this.initWidget(control.field);
    if (onChange) this.addChangeHandler(onChange);
    if (onInstantChange) this.addInstantChangeHandler(onInstantChange);
  }

  get innerField(): InnerField {
    return this.control.field;
  }

  override setValue(value: CustomFieldValue | null): void {
    this.control.write(value);
  }

  override addChangeHandler(handler: () => void): Registration {
    return this.control.isSilent ? NOTHING_TO_END : this.innerField.addChangeHandler(handler);
  }

  addInstantChangeHandler(handler: () => void): Registration {
    return this.control.typed?.addInstantChangeHandler(handler) ?? NOTHING_TO_END;
  }

  removeFromParent(): void {
    this.element.remove();
  }

  protected override get marked(): Field<unknown> | null {
    return this.innerField;
  }

  /** Returns the example of a valid value or, if the definition has none, its pattern. */
  protected getExample(): string {
    return firstPresent(this.definition.example, this.definition.pattern);
  }
}
