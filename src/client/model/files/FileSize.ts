export const FileSizeUnit = { B: 'B', K: 'K', M: 'M' } as const;
export type FileSizeUnit = (typeof FileSizeUnit)[keyof typeof FileSizeUnit];

export interface FileSize {
  readonly amount: number;
  readonly unit: FileSizeUnit;
}

const BYTES: readonly (readonly [FileSizeUnit, number])[] = [
  [FileSizeUnit.M, 1024 * 1024],
  [FileSizeUnit.K, 1024],
];

/** Converts a number of bytes to whole units of the largest unit that it exceeds. Null for a negative number. */
export function toFileSize(count: number | null): FileSize | null {
  if (count === null || count < 0) return null;
  const [unit, bytes] = BYTES.find(([, size]) => count > size) ?? [FileSizeUnit.B, 1];
  return { amount: Math.trunc(count / bytes), unit };
}
