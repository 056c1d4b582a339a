import type { DeviceCallback } from '../HostLibrary';
import { state } from '../state';
import { answerWith, NOT_SUPPORTED } from './answerWith';
import { b64toBlob, saveDownload } from './downloads';

/** Renders HTML into a PDF file, which it returns as base64 text. */
interface PdfPlugin {
  fromData(html: string, options: { documentSize: 'A4'; type: 'base64' }): Promise<string>;
}

const shell = globalThis as unknown as {
  readonly cordova?: { readonly plugins?: { readonly pdf?: PdfPlugin } };
};

let printFrame: HTMLIFrameElement | undefined;

export function printPDF(content: string, fileName: string, callback: DeviceCallback): void {
  if (state.isMobile) doPrintPDF(content, fileName, callback);
  else html5PrintPDF(content, callback);
}

export function doPrintPDF(content: string, fileName: string, callback: DeviceCallback): void {
  answerWith(savePdf(content, fileName), callback);
}

export function saveBase64AsPDF(
  fileName: string,
  base64: string,
  mediaType: string,
  callback: DeviceCallback,
): void {
  answerWith(saveBase64(fileName, base64, mediaType), callback);
}

async function savePdf(html: string, fileName: string): Promise<string> {
  const pdf = shell.cordova?.plugins?.pdf;
  if (!pdf) throw NOT_SUPPORTED;
  const base64 = await pdf.fromData(html, { documentSize: 'A4', type: 'base64' });
  return saveBase64(fileName, base64, 'application/pdf');
}

async function saveBase64(fileName: string, base64: string, mediaType: string): Promise<string> {
  await saveDownload(b64toBlob(base64, mediaType), `${fileName}.pdf`, 'Unable to save PDF file');
  return '';
}

/** Prints from a frame that blocks scripts, because members' texts in a receipt could contain scripts. */
export function html5PrintPDF(content: string, callback: DeviceCallback): void {
  printFrame?.remove();
  const frame = document.createElement('iframe');
  frame.setAttribute('sandbox', 'allow-same-origin allow-modals');
  frame.style.cssText = 'position: fixed; width: 0; height: 0; border: 0; visibility: hidden';
  frame.srcdoc = content;
  // The frame's load event comes after its pictures have loaded, which are to be printed, too.
  frame.onload = () => {
    // Remove the receipt before another user comes. Not every browser reports that the print dialog was closed, so the
    // next tap removes it.
    document.addEventListener('click', () => frame.remove(), { capture: true, once: true });
    frame.contentWindow?.focus();
    frame.contentWindow?.print();
    callback.success('');
  };
  document.body.append(frame);
  printFrame = frame;
}
