import type { Platform } from '../../../demo/phone/PretendFileSystem';

/** The pretended native side of the plugin cordova-pdf-generator. */
export class PdfService {
  canRender = true;

  constructor(private readonly platform: Platform) {}

  htmlToPDF(_url: null, _html: string): string {
    if (this.canRender) return Buffer.from('%PDF-1.4\n%%EOF\n').toString('base64');
    // On iOS, the plugin reports success, with the error's text in place of the file.
    if (this.platform === 'ios') return 'Error Domain=BNHtmlPdfKit Code=1 "(null)"';
    throw 'Printing failed';
  }
}
