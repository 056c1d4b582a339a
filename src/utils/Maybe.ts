/** A value that may be missing: the server leaves out properties without a value, the application uses null. */
export type Maybe<T> = T | null | undefined;

export function withoutMissing<T>(values: Maybe<readonly Maybe<T>[]>): T[] {
  return (values ?? []).filter((value): value is T => value != null);
}

/**
 * Removes the properties that are null, at any depth, and returns the same value: some servers send null for what others
 * leave out. A list keeps its null elements.
 */
export function dropNulls<T>(value: T): T {
  if (typeof value !== 'object' || value === null) return value;
  const object = value as Record<string, unknown>;
  for (const name of Object.keys(object)) {
    if (object[name] === null && !Array.isArray(value)) delete object[name];
    else dropNulls(object[name]);
  }
  return value;
}
