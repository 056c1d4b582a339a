/*
 * Offers a transfer or a ticket to others through the device's share function. Each of the two
 * entry points builds its own link and subject, and a common helper fills the translated message
 * with sender, amount and link. The amount is the text that ShownPayment has already formatted, so
 * the message and the page agree.
 */
import { CompatibilityHelper } from '@/client/utils/compatibility/CompatibilityHelper';
import { askDevice } from '@/client/utils/device/askDevice';
import { DeviceHelper } from '@/client/utils/device/DeviceHelper';
import { formatter } from '@/client/utils/format/MobileFormatter';
import { Configuration } from '@/client/utils/store/Configuration';
import { getPublicAddress } from '@/client/utils/store/getPublicAddress';
import { lookUp, message, withoutIsolates } from '@/client/utils/text/TranslationHelper';
import type { ShownPayment } from './ShownPayment';

export function sharePayment({ transfer, amountText }: ShownPayment): Promise<unknown> {
  // The id is encoded so that no character in it can end the parameter or start another one.
  const link = `${getPublicAddress()}/mobile-redirect/transferDetails?id=${encodeURIComponent(transfer?.id ?? '')}`;
  return share(message('PAYMENTS.shareSubject'), 'PAYMENTS.shareMessage', amountText, link);
}

export function shareTicket({ transaction, amountText }: ShownPayment): Promise<unknown> {
  const link = CompatibilityHelper.getTicketUrl(transaction?.approveUrl, transaction?.ticketNumber ?? '');
  return share(message('TICKETS.shareUrlSubject', getSender()), 'TICKETS.shareUrlMessage', amountText, link);
}

function getSender(): string {
  return formatter().formatDisplayName(Configuration.getCurrentUser());
}

function share(
  subject: string,
  key: 'PAYMENTS.shareMessage' | 'TICKETS.shareUrlMessage',
  amount: string,
  link: string,
): Promise<unknown> {
  // Pass the link as an argument, too, because a translation can contain it as {2}.
  const text = lookUp(key, [getSender(), amount, link]);
  // Subject and text come from translations and lose their isolates here, while the link is passed
  // on as it is.
  return askDevice((callback) =>
    DeviceHelper.shareUrl(withoutIsolates(subject), withoutIsolates(text), link, callback),
  );
}
