/*
 * Words the messages about vouchers and hands them to the bank. Letters with a code or PIN go to
 * the addresses stored in the voucher, through the outbox, while news of a movement goes to the
 * owner as a notification.
 */
import type { Bank } from '../../bank/Bank';
import { formatAmount } from '../../bank/views';
import type { IssuedVoucher, Movement } from './Vouchers';

/** Sends a text to the voucher's e-mail address and mobile phone, if it has them. Returns the recipients. */
function write(bank: Bank, { email, mobilePhone }: IssuedVoucher, text: string, code?: string): string[] {
  if (email) bank.outbox.send({ medium: 'email', to: email, text, code });
  if (mobilePhone) bank.outbox.send({ medium: 'sms', to: mobilePhone, text, code });
  return [email, mobilePhone].flatMap((address) => address || []);
}

export function mailVoucher(bank: Bank, voucher: IssuedVoucher, note = ''): void {
  const { buyer, kind, token, pin } = voucher;
  const text = `${buyer?.name} sends you a voucher: ${kind.title}, code ${token}${pin ? `, PIN ${pin}` : ''}. ${note}`;
  // Without a note the text ends in a space, which trim removes.
  write(bank, voucher, text.trim());
}

/**
 * The caller must make sure that the voucher has a PIN, as the text is built without asking.
 */
export function sendPin(bank: Bank, voucher: IssuedVoucher): string[] {
  return write(bank, voucher, `The PIN of your voucher ${voucher.token}: ${voucher.pin}`, voucher.pin);
}

export function notifyOwner(bank: Bank, { id, kind, voucher, user, transfer }: Movement): void {
  if (!voucher.owner) return;
  // Any kind but 'redeem' is worded as a top-up.
  const isRedeem = kind === 'redeem';
  const amount = formatAmount(transfer.amount, transfer.from.currency);
  // Since 4.15 the notification leads to the movement, before that to the voucher.
  bank.notifications.send(voucher.owner, {
    type: isRedeem ? 'voucherRedeem' : 'voucherTopUp',
    subject: isRedeem ? 'Voucher redeemed' : 'Voucher topped up',
    message: `${voucher.kind.title}: ${amount} at ${user.name}.`,
    relatedUser: user,
    ...(bank.isOlderThan('4.15')
      ? { entityType: 'voucher', entityId: voucher.id }
      : { entityType: 'voucherTransaction', entityId: id }),
  });
}
