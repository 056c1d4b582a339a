/*
 * Turns a pushed notification into a notice about a payment. The type must be among those the
 * caller wants, and the entity a transfer or a transaction. The payment is then loaded, and its
 * other party and amount make up the text. If loading fails or the party has no name, the server's
 * own message takes their place.
 */
import { Parameters } from '@/client/model/Parameters';
import { formatter } from '@/client/utils/format/MobileFormatter';
import { shell } from '@/client/utils/shell';
import { Actor } from '@/client/utils/store/Actor';
import { messageHtml } from '@/client/utils/text/TranslationHelper';
import { unbroken } from '@/client/utils/text/unbroken';
import { TransactionsApi } from '@/rest/api/banking/TransactionsApi';
import { TransfersApi } from '@/rest/api/banking/TransfersApi';
import type { Transaction } from '@/rest/model/banking/Transaction';
import type { NotificationEntityTypeEnum, NotificationTypeEnum } from '@/rest/model/enums';
import { JsonHelper } from '@/rest/model/json/JsonHelper';
import { isBlank } from '@/utils/MobileUtils';

/** For each type of notification: the side of the payment on which the other party is, and the notice's text. */
const TEXTS = {
  paymentReceived: ['from', 'PAYMENTS.paymentReceivedDetails'],
  allNonSmsPerformedPayments: ['to', 'PAYMENTS.paymentPerformedDetails'],
} as const;

export type PaymentNotificationType = keyof typeof TEXTS;

/** A notification as the push channel sends it. */
export interface PushedNotification {
  readonly type?: NotificationTypeEnum;
  readonly entityType?: NotificationEntityTypeEnum;
  readonly entityId?: string;
  readonly subject?: string;
  readonly message?: string;
}

/**
 * What the notice reads of either kind of payment. A transaction is also asked for its transfer,
 * whose id the tap needs.
 */
const FIELDS = ['currency', 'amount', 'from', 'to'];

/** Shows a notice with the other party and the amount of a payment. Tapping the notice opens the payment. */
export async function announcePayment(
  { type, entityType, entityId = '', subject = '', message = '' }: PushedNotification,
  types: readonly PaymentNotificationType[],
  displayTime: number,
): Promise<void> {
  // Searching the caller's list also narrows the type to a key of TEXTS. A missing type finds
  // nothing, and no request is sent.
  const wanted = types.find((one) => one === type);
  const isTransfer = entityType === 'transfer';
  if (!wanted || !(isTransfer || entityType === 'transaction')) return;
  // Taken before the request, because the user may log out while it runs.
  const asker = Actor.current;
  // A failed request gives null instead of rejecting, so that the message of the notification can
  // still be shown.
  const payment: Transaction | null = await (isTransfer
    ? TransfersApi.viewTransfer({ key: entityId, fields: FIELDS })
    : TransactionsApi.viewTransaction({ key: entityId, fields: ['transfer', ...FIELDS] })
  ).catch(() => null);
  // Drops the notice if somebody else is there by now, or if neither a payment nor a message is
  // left to show.
  if (!asker.isHere() || (!payment && isBlank(message))) return;

  const [side, text] = TEXTS[wanted];
  // Blank when the payment is missing or lacks that side: then the message is shown, in a large
  // notice.
  const name = formatter().formatAccountOwner(payment?.[side]);
  const amount = formatter().formatCurrencyAmount(
    payment?.currency,
    JsonHelper.getBigDecimal(payment, 'amount'),
  );
  // The page shows transfers. For a transaction the id comes from the loaded payment, and without
  // it the notice has no tap action.
  const id = isTransfer ? entityId : payment?.transfer?.id;
  shell().notices.showCircleNotification({
    status: 'accepted',
    title: subject,
    description: isBlank(name) ? message : messageHtml(text, name, unbroken(amount)),
    displayTime,
    isLarge: isBlank(name),
    tapAction:
      payment && !isBlank(id)
        ? () => shell().navigation.open('TRANSFER_DETAILS', Parameters.ofIds(id))
        : null,
  });
}
