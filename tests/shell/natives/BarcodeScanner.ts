/** phonegap-plugin-barcodescanner */
export class BarcodeScanner {
  /** What the next scans find; without one the user gives up. */
  readonly codes: string[] = [];
  isAllowed = true;

  scan(): object {
    if (!this.isAllowed) throw 'Illegal access';
    const text = this.codes.shift();
    return { text: text ?? '', format: text ? 'QR_CODE' : '', cancelled: text === undefined };
  }
}
