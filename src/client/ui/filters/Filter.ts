import type { PlainKey } from '@/client/utils/text/KeyArguments';
import { message } from '@/client/utils/text/TranslationHelper';
import type { Field } from '@/client/widgets/fields/Field';
import type { FormPanel } from '@/client/widgets/forms/FormPanel';
import { isBlank } from '@/utils/MobileUtils';

/** One filter of a search: its fields, and how they are filled from the query and written into it. */
export interface Filter {
  addTo(form: FormPanel, onChange: () => void): void;
  /**
   * Fills the fields from the query. Returns a promise if data must be loaded first, such as the name of a user of whom
   * the query has only the id.
   */
  read(): Promise<void> | undefined;
  write(): void;
  clear(): void;
  isSet(): boolean;
  /** The labels and formatted values for the summary. */
  describe(): readonly (readonly [label: string, text: string])[];
}

/** The part of a query that a filter reads and writes. */
export type Having<Member extends string, Value> = { [M in Member]?: Value | null };

type FilterField<Value> = Field<Value> & { setLabel(label: string): void };

interface FieldFilterOptions<Value> {
  readonly label: PlainKey;
  readonly read: () => Value | null;
  readonly write: (value: Value | null) => void;
  /** The text for the summary; blank for a value that filters nothing. */
  readonly describe: (value: Value | null) => string | null;
}

export function fieldFilter<Value>(
  field: FilterField<Value>,
  { label, read, write, describe }: FieldFilterOptions<Value>,
): Filter {
  const getValue = () => {
    field.clearValidationError();
    return field.getValue();
  };
  const getText = () => describe(getValue()) ?? '';
  field.setLabel(message(label));
  return {
    addTo(form, onChange) {
      field.addChangeHandler(onChange);
      form.add(field);
    },
    read: () => void field.setValue(read()),
    write: () => write(getValue()),
    clear: () => field.setValue(null),
    isSet: () => !isBlank(getText()),
    describe: () => [[message(label), getText()]],
  };
}

/**
 * For a field that chooses what is searched, such as a message box. It doesn't narrow the search, so it is neither
 * cleared nor listed in the summary.
 */
export function settingFilter<Value>(
  field: FilterField<Value>,
  options: Omit<FieldFilterOptions<Value>, 'describe'>,
): Filter {
  return { ...fieldFilter(field, { ...options, describe: () => null }), clear() {} };
}
