import type { Registration } from '@/client/widgets/core/WidgetEvent';
import type { Field } from '@/client/widgets/fields/Field';
import type { CustomField, CustomFieldValue } from '@/rest/model/common/CustomField';

export type InnerField = Field<unknown> & { setLabel(text: string | null): void };

/** The widget for a custom value, with functions that convert between its content and the server's format. */
export interface Control {
  readonly field: InnerField;
  /** The entered value, without its property `field`, which the caller adds. It can be null when nothing is entered. */
  read(): CustomFieldValue | null;
  write(value: CustomFieldValue | null): void;
  setPlaceholder?(text: string): void;
  /** True for text fields, which fire no change event: listen to `typed` instead, or call `read` when needed. */
  readonly isSilent?: boolean;
  /** The same object as `field`, if it fires events while the user types. */
  readonly typed?: { addInstantChangeHandler(handler: () => void): Registration };
}

/** A control for editing a value. The control of a search filter is only a `Control`. */
export interface ValueControl extends Control {
  applyDefault?(): void;
  setReadOnly(): void;
}

/** Thrown for a custom field whose type the application doesn't know, or can't show with the defined control. */
export class UnsupportedFieldError extends RangeError {
  constructor({ type, control }: CustomField) {
    super(`Custom field type or control not supported: ${type ?? null}.${control ?? null}`);
  }
}
