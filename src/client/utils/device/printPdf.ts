import { getFileName } from '@/client/utils/entities/getFileName';
import { FileDownloadResponseCallback } from '@/rest/PlatformResponseCallback';
import type { Html } from '@/utils/Html';
import { DeviceHelper } from './DeviceHelper';

/** Prevents a second tap from saving a second copy. */
let isPrinting = false;

/**
 * Saves the markup as a PDF file, and shows a notice with the outcome.
 * @param source the document or operation after which the file is named
 */
export function printPdf(content: Html, source: Parameters<typeof getFileName>[0]): void {
  if (content.isBlank() || isPrinting) return;
  isPrinting = true;
  const printed = new FileDownloadResponseCallback(() => {
    isPrinting = false;
  });
  DeviceHelper.printPdf(content.markup, getFileName(source), printed);
}
