let count = 0;

/** For ids, and for the names of radio groups: groups with the same name would deselect each other's buttons. */
export function uniqueName(prefix: string): string {
  count += 1;
  return `${prefix}-${count}`;
}
