/** Whether two values stand for the same option. The server sends each mention of a thing as an object of its own. */
export type Comparator<O> = (one: NonNullable<O>, other: NonNullable<O>) => boolean;

/** Nothing equals only nothing; without a comparator a value equals only itself. */
export function areEqual<O>(comparator: Comparator<O> | null, one: O | null, other: O | null): boolean {
  if (one == null || other == null) return one == null && other == null;
  return comparator ? comparator(one, other) : one === other;
}
