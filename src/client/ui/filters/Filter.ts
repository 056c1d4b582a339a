import type { Field } from '@/client/widgets/fields/Field';
import type { FormPanel } from '@/client/widgets/forms/FormPanel';
import { isBlank } from '@/utils/MobileUtils';

/** One part of a search's question: its fields, and their way from and into the query. */
export interface Filter {
  addTo(form: FormPanel, onChange: () => void): void;
  /** May have to ask the server what the query names. */
  read(): Promise<void> | undefined;
  write(): void;
  clear(): void;
  isSet(): boolean;
  /** Labels, and their values as the user reads them. */
  describe(): readonly (readonly [label: string, text: string])[];
}

/** A query, as far as a filter knows it. */
export type Having<Member extends string, Value> = { [M in Member]?: Value | null };

type FilterField<Value> = Field<Value> & { setLabel(label: string): void };

interface FieldFilterOptions<Value> {
  readonly label: string;
  readonly read: () => Value | null;
  readonly write: (value: Value | null) => void;
  /** Blank for a value that filters nothing. */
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
  field.setLabel(label);
  return {
    addTo(form, onChange) {
      field.addChangeHandler(onChange);
      form.add(field);
    },
    read: () => void field.setValue(read()),
    write: () => write(getValue()),
    clear: () => field.setValue(null),
    isSet: () => !isBlank(getText()),
    describe: () => [[label, getText()]],
  };
}

/** Says what is searched, such as a message box: it narrows nothing, so it is neither cleared nor summarised. */
export function settingFilter<Value>(
  field: FilterField<Value>,
  options: Omit<FieldFilterOptions<Value>, 'describe'>,
): Filter {
  return { ...fieldFilter(field, { ...options, describe: () => null }), clear() {} };
}
