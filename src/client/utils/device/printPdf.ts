import { getFileName } from '@/client/utils/entities/getFileName';
import { FileDownloadResponseCallback } from '@/rest/PlatformResponseCallback';
import type { Html } from '@/utils/Html';
import { DeviceHelper } from './DeviceHelper';

/** How long to wait for the phone before a tap saves another copy, in ms. */
const PATIENCE = 10_000;

/** Until then, a second tap is ignored, or it would save a second copy. */
let busyUntil = 0;

/**
 * Saves the markup as a PDF file, and shows a notice with the outcome.
 * @param source the document or operation after which the file is named
 */
export function printPdf(content: Html, source: Parameters<typeof getFileName>[0]): void {
  if (content.isBlank() || performance.now() < busyUntil) return;
  busyUntil = performance.now() + PATIENCE;
  const printed = new FileDownloadResponseCallback(() => {
    busyUntil = 0;
  });
  DeviceHelper.printPdf(content.markup, getFileName(source), printed);
}
