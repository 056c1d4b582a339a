/*
 * Sorts a scanned text into confirmation code, ticket, invoice or plain name, and opens the
 * matching page. Links and tickets travel in the page's parameters, a name through
 * `selectedParty`.
 */
import type { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import { Parameters } from '@/client/model/Parameters';
import { selectedParty } from '@/client/model/payments/selectedParty';
import { shell } from '@/client/utils/shell';
import { decodeEscapes } from '@/utils/decodeEscapes';
import { isConfirmationCode, readPaymentCode } from '@/utils/scannedCode';

/** Opens the page for a scanned text. With `isReceiving`, any text except a confirmation code identifies the payer. */
export function followScannedCode(text: string, isReceiving = false): void {
  // Escapes are decoded only to recognise the code: "/pay/%23/ab12" is read as "/pay/#/ab12" and
  // gives ticket "ab12". An invoice is passed on undecoded, since "a%26b" would otherwise break at
  // the "&".
  const code = isReceiving ? null : readPaymentCode(decodeEscapes(text));
  if (isConfirmationCode(text)) open('CONFIRM_OPERATION', { url: text });
  else if (code?.kind === 'ticket') open('MAKE_PAYMENT', { ticket: code.number });
  else if (code?.kind === 'invoice') open('MAKE_PAYMENT', { url: text });
  else {
    // Stored first, so that the party is there when the page opens.
    selectedParty.give({ principal: text, principalType: '*' });
    open(isReceiving ? 'FINISH_RECEIVE_PAYMENT' : 'MAKE_PAYMENT');
  }
}

function open(anchor: MobilePageAnchor, values: Readonly<Record<string, string>> = {}): void {
  const parameters = Parameters.of(values);
  parameters.isFromOutside = true;
  shell().navigation.open(anchor, parameters);
}
