import type { Registration } from '@/client/widgets/core/WidgetEvent';
import type { Field } from '@/client/widgets/fields/Field';
import type { CustomField, CustomFieldValue } from '@/rest/model/common/CustomField';

export type InnerField = Field<unknown> & { setLabel(text: string | null): void };

/** Connects the widget that the user fills in with the server's format of a custom value. */
export interface Control {
  readonly field: InnerField;
  /** Returns only the members that hold the value; null without one. */
  read(): CustomFieldValue | null;
  write(value: CustomFieldValue | null): void;
  setPlaceholder?(text: string): void;
  /** Set for text fields, which fire no change event: owners use `typed`, or read the text when they need it. */
  readonly isSilent?: boolean;
  /** The same field, if it fires events while the user types. */
  readonly typed?: { addInstantChangeHandler(handler: () => void): Registration };
}

/** A control that edits a value, unlike one that filters by it. */
export interface ValueControl extends Control {
  applyDefault?(): void;
  setReadOnly(): void;
}

/** Thrown when a definition has a control that its type doesn't support. */
export class UnsupportedFieldError extends RangeError {
  constructor({ type, control }: CustomField) {
    super(`Custom field type or control not supported: ${type ?? null}.${control ?? null}`);
  }
}
