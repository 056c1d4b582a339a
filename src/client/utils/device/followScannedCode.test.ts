/*
 * Checks which page a scanned text opens and what that page is given, with the navigation replaced
 * by a spy so that no page really opens.
 */
import { expect, test, vi } from 'vitest';
import { Parameters } from '@/client/model/Parameters';
import { selectedParty } from '@/client/model/payments/selectedParty';
import { openShell } from '@/client/ui/testing/openShell';
import { followScannedCode } from './followScannedCode';

const CONFIRMATION = 'tesmar://confirm?id=7';
const INVOICE = 'https://bank.example/pay?to=shop&description=a%26b';

// The last column is the expected `url` or `ticket`; null means that the text must end up in
// `selectedParty` instead.
test.each([
  [CONFIRMATION, true, 'CONFIRM_OPERATION', CONFIRMATION],
  [INVOICE, false, 'MAKE_PAYMENT', INVOICE],
  ['https://bank.example/pay/%23/ab12', false, 'MAKE_PAYMENT', 'ab12'],
  // The texts below aren't followed as links: each is searched as the name of the other party of the payment.
  [INVOICE, true, 'FINISH_RECEIVE_PAYMENT', null],
  ['https://evil.example/?confirm?id=7', false, 'MAKE_PAYMENT', null],
  ['100% ben', false, 'MAKE_PAYMENT', null],
])('%s, receiving: %s, opens %s', (text, isReceiving, anchor, value) => {
  // The selected party is shared between the rows, so one left by an earlier row would spoil the
  // check for null.
  selectedParty.clear();
  const open = vi.spyOn(openShell().navigation, 'open').mockImplementation(() => {});
  followScannedCode(text, isReceiving);
  const [opened, given] = open.mock.lastCall ?? [];
  const parameters = Parameters.of(given);
  expect([opened, parameters.isFromOutside]).toEqual([anchor, true]);
  expect(parameters.getString('url') ?? parameters.getString('ticket')).toBe(value);
  expect(selectedParty.peek()).toEqual(value ? null : { principal: text, principalType: '*' });
});
