/** Whether two values are the same option. The server sends the same entity as a new object each time. */
export type Comparator<O> = (one: NonNullable<O>, other: NonNullable<O>) => boolean;

/** Null equals only null. Without a comparator, values are compared by identity. */
export function areEqual<O>(comparator: Comparator<O> | null, one: O | null, other: O | null): boolean {
  if (one == null || other == null) return one == null && other == null;
  return comparator ? comparator(one, other) : one === other;
}
