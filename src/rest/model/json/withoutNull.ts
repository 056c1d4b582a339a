/** For `JSON.parse` and `JSON.stringify`: leaves out the properties that are null. A list keeps its null elements. */
export function withoutNull(this: unknown, _name: string, value: unknown): unknown {
  return value === null && !Array.isArray(this) ? undefined : value;
}
