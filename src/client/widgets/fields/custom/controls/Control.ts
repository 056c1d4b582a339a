import type { Registration } from '@/client/widgets/core/WidgetEvent';
import type { Field } from '@/client/widgets/fields/Field';
import type { CustomField, CustomFieldValue } from '@/rest/model/common/CustomField';

export type InnerField = Field<unknown> & { setLabel(text: string | null): void };

/** Ties the field that the user handles to the server's form of a custom value. */
export interface Control {
  readonly field: InnerField;
  /** Only the members that hold the value; null without one. */
  read(): CustomFieldValue | null;
  write(value: CustomFieldValue | null): void;
  setPlaceholder?(text: string): void;
  /** Texts tell of no change: their owners listen to the typing, or read them when they need to. */
  readonly isSilent?: boolean;
  /** The field again, where it tells of the typing. */
  readonly typed?: { addInstantChangeHandler(handler: () => void): Registration };
}

/** A control that edits a value, unlike one that filters by it. */
export interface ValueControl extends Control {
  applyDefault?(): void;
  setReadOnly(): void;
}

/** A definition asks for a control that its type doesn't have. */
export class UnsupportedFieldError extends RangeError {
  constructor({ type, control }: CustomField) {
    super(`Custom field type or control not supported: ${type ?? null}.${control ?? null}`);
  }
}
