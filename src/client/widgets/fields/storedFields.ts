import { type Optional, present } from '@/client/widgets/core/parts';
import type { Field } from './Field';

type FieldsByMember = Readonly<Record<string, Field<unknown> | null>>;
type ValueOf<F> = F extends { getValue(): infer V } ? V : never;

/** Call this in a form that edits something stored, once the fields are filled. */
export function keepStored(...fields: readonly Optional<Field<unknown>>[]): void {
  for (const field of present(fields)) field.keepStored();
}

/** The properties to save, with the values of these fields. Leaves out stored values that the user hasn't changed. */
export function readChanged<F extends FieldsByMember>(
  fields: F,
): { readonly [M in keyof F]?: ValueOf<F[M]> } {
  const changed = Object.entries(fields).flatMap(([member, field]) =>
    field?.isChanged() ? [[member, field.getValue()]] : [],
  );
  return Object.fromEntries(changed);
}
