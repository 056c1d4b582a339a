let count = 0;

/** For ids, and for the names of radio buttons: those with the same name in one document clear each other. */
export function uniqueName(prefix: string): string {
  count += 1;
  return `${prefix}-${count}`;
}
