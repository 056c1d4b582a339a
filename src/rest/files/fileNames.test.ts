/*
 * Checks how a download gets its name from the response headers, and how labels and addresses
 * shrink to word characters.
 */
import { afterEach, expect, it } from 'vitest';
import { restSettings } from '@/rest/restHooks';
import { getDownloadFileName, toFileName } from './fileNames';

const { getRootUrl } = restSettings;
afterEach(() => {
  restSettings.getRootUrl = getRootUrl;
});

// A readable `filename*` wins over `filename`. `%FC` alone isn't valid UTF-8, so decoding throws
// and `b.pdf` is used. Without either, the type gives the extension: `text/csv;charset=UTF-8` is
// cut at the semicolon, which leaves `csv`.
it.each([
  ['receipt', 'application/pdf', null, 'receipt.pdf'],
  ['receipt.PDF', 'application/pdf', null, 'receipt.PDF'],
  ['list', 'text/csv;charset=UTF-8', null, 'list.csv'],
  ['data', 'application/octet-stream', null, 'data'],
  ['', 'application/pdf', null, 'file.pdf'],
  ['a', 'application/pdf', 'attachment; filename="b; 1.pdf"; size=7', 'b; 1.pdf'],
  ['a', 'application/pdf', 'attachment; filename=b.pdf; size=7', 'b.pdf'],
  [
    'a',
    'application/pdf',
    `attachment; filename="_berweisung M_rz.pdf"; filename*=UTF-8''%C3%9Cberweisung%20M%C3%A4rz.pdf`,
    'Überweisung März.pdf',
  ],
  ['a', 'application/pdf', `attachment; filename*=UTF-8''%FC.pdf; filename="b.pdf"`, 'b.pdf'],
  ['a', 'application/pdf', 'attachment; filename="../../etc/.profile"', 'file.profile'],
])('names the download of %j with %s and %s', (baseName, type, disposition, name) => {
  const headers: Record<string, string | null> = { 'Content-Type': type, 'Content-Disposition': disposition };
  const answer = { status: 200, text: '', getHeader: (header: string) => headers[header] ?? null };
  expect(getDownloadFileName(baseName, answer)).toBe(name);
});

it('makes file names of labels and of picture addresses', () => {
  restSettings.getRootUrl = () => 'https://bank.example';
  expect(toFileName('Monthly report 2024.pdf')).toBe('Monthly_report_2024pdf');
  // The root and `/content/images/` go first, then `_k=8fA_1`, which leaves `logo.png`. The key
  // must go before the last step strips its `=`, and that step also drops the dot.
  expect(toFileName('https://bank.example/content/images/logo_k=8fA_1.png')).toBe('logopng');
});
