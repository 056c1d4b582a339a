/** A value that may be missing: the server leaves out members without a value, and the application uses null. */
export type Maybe<T> = T | null | undefined;

export function withoutMissing<T>(values: Maybe<readonly Maybe<T>[]>): T[] {
  return (values ?? []).filter((value): value is T => value != null);
}
