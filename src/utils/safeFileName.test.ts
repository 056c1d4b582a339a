/*
 * Checks that paths become plain names with their extension kept.
 */
import { expect, test } from 'vitest';
import { safeFileName } from './safeFileName';

// ".pdf" leaves 251 of 255 bytes: 125 times "ü" at two bytes each, the halved one dropped.
test.each([
  ['statement 2026.csv', 'statement 2026.csv'],
  ['../../etc/passwd', 'passwd'],
  ['C:\\temp\\a.pdf', 'a.pdf'],
  ['..hidden.txt', 'hidden.txt'],
  ['.pdf', 'file.pdf'],
  ['a/..', 'file'],
  ['folder/', 'file'],
  [`${'ü'.repeat(200)}.pdf`, `${'ü'.repeat(125)}.pdf`],
  ['10:30\u0000.txt', '1030.txt'],
  ['invoice\u202efdp.apk', 'invoicefdp.apk'],
  ['\u2067invoice\u2069.\u2066pdf\u2069', 'invoice.pdf'],
])('%j is saved as %s', (path, name) => {
  expect(safeFileName(path)).toBe(name);
});
