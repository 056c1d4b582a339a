import { Icon } from '@/client/model/Icon';
import { PaymentAction } from '@/client/model/payments/PaymentAction';
import { PaymentMode } from '@/client/model/payments/PaymentMode';
import { nameMoney } from '@/client/ui/frames/nameMoney';
import { getARate, getDRate, getPreviousDRate, getTransferDRate } from '@/client/utils/compatibility/banking';
import { formatMoney } from '@/client/utils/format/formatMoney';
import { formatter } from '@/client/utils/format/MobileFormatter';
import { formatDay } from '@/client/utils/format/serverDates';
import { message, messageHtml } from '@/client/utils/text/TranslationHelper';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { present } from '@/client/widgets/core/parts';
import { AccountWithNumberPanel } from '@/client/widgets/display/AccountWithNumberPanel';
import { DetailsHead, type DetailsHeadOptions, type Party } from '@/client/widgets/display/DetailsHead';
import { DetailsBox, type DetailsRow } from '@/client/widgets/forms/DetailsBox';
import { pictureOf } from '@/client/widgets/images/createPicture';
import type { PaymentPreview } from '@/rest/model/banking/PaymentPreview';
import { AccountKind, PaymentSchedulingEnum } from '@/rest/model/enums';
import { firstPresent } from '@/utils/MobileUtils';
import type { Confirmation } from './Confirmation';
import { InstallmentsPreviewSimpleList } from './InstallmentsPreviewSimpleList';

// The summary that the user reads before confirming a payment. It's made from the server's preview.

export function createHead(confirmation: Confirmation): DetailsHead | null {
  const { preview, action, isReceiving, describeOthers } = confirmation;
  if (!preview) return describeOthers ? new DetailsHead(describeOthers()) : null;
  const paying = isReceiving ? 'PAYMENTS.receivingAmountFrom' : 'PAYMENTS.payingAmountTo';
  const key = action === PaymentAction.DENY ? 'PAYMENTS.paymentRequestAmount.DENY' : paying;
  return new DetailsHead({
    heading: messageHtml(key, formatTotal(confirmation)),
    ...describeParties(confirmation),
  });
}

/** The other party, and for users who act for somebody else, also the payer. */
export function describeParties(confirmation: Confirmation): Pick<DetailsHeadOptions, 'party' | 'payer'> {
  const { party, payer } = confirmation.describeOthers?.() ?? {};
  return { party: describeParty(confirmation) ?? party, payer };
}

export function formatTotal({ currency, preview }: Confirmation): string {
  return formatMoney(currency, preview?.totalAmount);
}

function describeParty({ preview, paymentData, isReceiving, isSelf, mode }: Confirmation): Party | null {
  if (!preview) return null;
  const format = formatter();
  const { payment, fromAccount, toAccount } = preview;
  const other = isReceiving
    ? {
        name: payment?.fromName,
        user: fromAccount?.user ?? paymentData?.fromUser,
        operator: preview.fromOperator,
      }
    : paymentData
      ? { name: payment?.toName, user: toAccount?.user ?? paymentData.toUser, operator: preview.toOperator }
      : { user: toAccount?.user };
  const isExternal = mode === PaymentMode.EXTERNAL;
  // When the system receives a payment, `toAccount` is its own account. The user must see the payer instead.
  if (toAccount && !isExternal && !isReceiving && (isSelf || toAccount.kind === AccountKind.SYSTEM)) {
    const icon = isSelf ? Icon.ACCOUNTS : Icon.SYSTEM_PAYMENT;
    return { picture: { icon }, name: new AccountWithNumberPanel(toAccount, other.name) };
  }
  const own = isExternal ? payment?.toPrincipalValue : format.formatDisplayName(other.user);
  const picture = pictureOf(other.user);
  return {
    picture: { ...picture, text: firstPresent(format.formatInitialOfText(other.name), picture.text) },
    name: firstPresent(
      other.name,
      other.operator ? `${format.formatDisplayName(other.operator)} / ${own}` : own,
    ),
  };
}

/** Names the payment on other pages. */
export function getPaymentName(confirmation: Confirmation): string {
  const { name, preview, isReceiving, isSelf } = confirmation;
  if (name) return name;
  const other = describeParty(confirmation)?.name;
  const account = firstPresent(preview?.payment?.toName, formatter().formatName(preview?.toAccount?.type));
  const party = typeof other === 'string' ? other : account;
  const payer = isSelf && preview?.fromAccount?.type?.name;
  return nameMoney(formatTotal(confirmation), isReceiving ? { from: party } : { from: payer, to: party });
}

export function createDetails({ preview, currency, paymentType, isReceiving }: Confirmation): Content[] {
  if (!preview) return [];
  const format = formatter();
  const { fromAccount, toAccount, fees = [], payment, installments = [] } = preview;
  const mainAmount = formatMoney(currency, preview.mainAmount);
  const isScheduled = payment?.scheduling === PaymentSchedulingEnum.SCHEDULED;
  const dueDate = formatDay(installments[0]?.dueDate);
  const box = new DetailsBox({ title: message('PAYMENTS.paymentDetails') })
    .addRows(
      [message('PAYMENTS.fromAccount'), fromAccount?.type?.name],
      [message('PAYMENTS.fromAccountNumber'), fromAccount?.number],
      isReceiving && [message('PAYMENTS.toAccount'), toAccount?.type?.name],
      isReceiving && [message('PAYMENTS.toAccountNumber'), toAccount?.number],
      [message('PAYMENTS.paymentType'), format.formatName(paymentType)],
      fees.length > 0 && [message('PAYMENTS.amount'), mainAmount],
      ...getMaturityRows(preview),
    )
    .addCustomValues(preview.customValues)
    .addRows(
      isScheduled && installments.length === 1 && [message('PAYMENTS.dueDate'), dueDate],
      ...getRecurrenceRows(preview),
    )
    .startSection(fees.length > 0 ? message('PAYMENTS.appliedFees') : null)
    .addRows(
      ...fees.map(
        (fee): DetailsRow => [
          format.formatName(fee.fee),
          formatMoney(fee.currency ?? preview.currency, fee.amount),
        ],
      ),
    )
    .addNote(payment?.description);
  return present([box, isScheduled && installments.length > 1 && new InstallmentsPreviewSimpleList(preview)]);
}

function getMaturityRows(preview: PaymentPreview): DetailsRow[] {
  const format = formatter();
  const previous = getPreviousDRate(preview);
  const transfer = getTransferDRate(preview);
  const after = previous || transfer ? 'PAYMENTS.D.afterTransfer' : 'PAYMENTS.D.rate';
  return [
    [message('PAYMENTS.D.previous'), format.formatDays(previous)],
    [message('PAYMENTS.D.transfer'), format.formatDays(transfer)],
    [message(after), format.formatDays(getDRate(preview))],
    [message('PAYMENTS.A.rate'), format.formatDays(getARate(preview))],
  ];
}

function getRecurrenceRows({ payment }: PaymentPreview): DetailsRow[] {
  if (payment?.scheduling !== PaymentSchedulingEnum.RECURRING) return [];
  const format = formatter();
  const count = payment.occurrencesCount ?? 0;
  const first = formatDay(payment.firstOccurrenceDate);
  return [
    [
      message('PAYMENTS.repeatUntil'),
      count > 0 ? message('PAYMENTS.processUntilNumber', count) : message('PAYMENTS.repeatUntil.MANUAL'),
    ],
    [message('PAYMENTS.firstOccurrence'), first || message('PAYMENTS.firstOccurrenceIsImmediate')],
    [message('PAYMENTS.occurrenceInterval'), format.formatTimeInterval(payment.occurrenceInterval)],
  ];
}
