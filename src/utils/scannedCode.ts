/** What a payment makes of a scanned text. */
export type PaymentCode =
  | { readonly kind: 'ticket'; readonly number: string }
  | { readonly kind: 'invoice' }
  | { readonly kind: 'principal' };

/** Anybody can print a code: a command that only stands somewhere in the text would lead to any page. */
const INVOICE = /^(?:[^?]*\/)?pay\?/;
const CONFIRMATION = /^(?:[^?]*\/)?confirm\?/;

export function isConfirmationCode(text: string): boolean {
  return CONFIRMATION.test(text);
}

/** @param decoded the scanned text with its escapes read */
export function readPaymentCode(decoded: string): PaymentCode {
  const isInvoice = INVOICE.test(decoded);
  // The description of an invoice may hold "pay/", too.
  const [path = ''] = isInvoice ? [] : decoded.split('pay?');
  const places = [
    ['pay?ticket=', decoded],
    ['pay/#/', path],
    ['pay/', path],
  ] as const;
  for (const [marker, place] of places) {
    const index = place.lastIndexOf(marker);
    if (index >= 0) return { kind: 'ticket', number: decoded.slice(index + marker.length) };
  }
  return { kind: isInvoice ? 'invoice' : 'principal' };
}

/** A name may hold a "%" that begins no escape. */
export function decodeScanned(text: string): string {
  try {
    return decodeURIComponent(text);
  } catch {
    return text;
  }
}
