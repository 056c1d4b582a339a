import { getFileName } from '@/client/utils/entities/getFileName';
import { FileDownloadResponseCallback } from '@/rest/PlatformResponseCallback';
import type { Html } from '@/utils/Html';
import { DeviceHelper } from './DeviceHelper';

/** Saves the markup as a PDF file under the name of its source, and tells how that went. */
export function printPdf(content: Html, source: Parameters<typeof getFileName>[0]): void {
  if (content.isBlank()) return;
  DeviceHelper.printPdf(content.markup, getFileName(source), new FileDownloadResponseCallback());
}
