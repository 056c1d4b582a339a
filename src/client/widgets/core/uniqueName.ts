let count = 0;

/** For ids, and for radio buttons: in one document, those of the same name clear each other. */
export function uniqueName(prefix: string): string {
  count += 1;
  return `${prefix}-${count}`;
}
