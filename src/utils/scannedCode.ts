/** What a scanned text means for a payment: a ticket to pay, an invoice, or the name of a user ("principal"). */
export type PaymentCode =
  | { readonly kind: 'ticket'; readonly number: string }
  | { readonly kind: 'invoice' }
  | { readonly kind: 'principal' };

/**
 * "pay" or "confirm" must stand right before the first "?", where a link names its page. `scanQRAndPay` opens the text
 * of an invoice as a link: if "pay?" were accepted further on, a printed code could open any page.
 */
const INVOICE = /^(?:[^?]*\/)?pay\?/;
const CONFIRMATION = /^(?:[^?]*\/)?confirm\?/;

export function isConfirmationCode(text: string): boolean {
  return CONFIRMATION.test(text);
}

/** @param decoded the scanned text after `decodeEscapes` */
export function readPaymentCode(decoded: string): PaymentCode {
  const isInvoice = INVOICE.test(decoded);
  // Don't look for a ticket number after "pay/" in an invoice: its description may contain "pay/", too.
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
