/** A value that may be missing: the server leaves members out, and the application says null. */
export type Maybe<T> = T | null | undefined;

export function withoutMissing<T>(values: Maybe<readonly Maybe<T>[]>): T[] {
  return (values ?? []).filter((value): value is T => value != null);
}
