import { type Optional, present } from '@/client/widgets/core/parts';
import type { Field } from './Field';

type FieldsByMember = Readonly<Record<string, Field<unknown> | null>>;
type ValueOf<F> = F extends { getValue(): infer V } ? V : never;

/** For a form that edits something stored, once its fields are filled. */
export function keepStored(...fields: readonly Optional<Field<unknown>>[]): void {
  for (const field of present(fields)) field.keepStored();
}

/** The members that a save takes from these fields: of something stored, those that the user has changed. */
export function readChanged<F extends FieldsByMember>(
  fields: F,
): { readonly [M in keyof F]?: ValueOf<F[M]> } {
  const changed = Object.entries(fields).flatMap(([member, field]) =>
    field?.isChanged() ? [[member, field.getValue()]] : [],
  );
  return Object.fromEntries(changed);
}
