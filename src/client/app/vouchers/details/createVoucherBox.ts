/*
 * Turns a voucher into the rows of its details box. `createVoucherBox` fixes the order of the
 * groups, and one helper for each group decides which of its rows apply to the voucher's status,
 * creation type and settings. A row that doesn't apply is a falsy entry in `Rows`, so the helpers
 * can list their rows without building arrays step by step. They only read the voucher and share
 * no state, apart from asking who is logged in when linking to users.
 */
import { LoggedUser } from '@/client/ui/LoggedUser';
import { getRedeemDate, getSingleRedeem, getVoucherBalance } from '@/client/utils/compatibility/vouchers';
import { formatter } from '@/client/utils/format/MobileFormatter';
import { formatDay, formatMoment } from '@/client/utils/format/serverDates';
import { message, messageHtml } from '@/client/utils/text/TranslationHelper';
import { createBlock, createPart, type Optional, type Part } from '@/client/widgets/core/parts';
import { EntityLinkField } from '@/client/widgets/fields/text/EntityLinkField';
import { ProfileLink } from '@/client/widgets/fields/text/ProfileLink';
import type { DetailsBox, DetailsRow } from '@/client/widgets/forms/DetailsBox';
import { ClosablePopup } from '@/client/widgets/popups/ClosablePopup';
import { popupTitle } from '@/client/widgets/popups/popupTitle';
import { VoucherCreationTypeEnum, VoucherStatusEnum } from '@/rest/model/enums';
import { DateTime } from '@/rest/model/json/DateTime';
import type { User } from '@/rest/model/users/User';
import type { Voucher } from '@/rest/model/vouchers/Voucher';
import { isBlank } from '@/utils/MobileUtils';
import { createInformationBox, createVoucherStatus, row } from '../voucherParts';
import {
  formatInCurrencyOf,
  formatRedeemDays,
  VoucherPinStatusForRedeemEnumTranslationHandler,
} from '../voucherTexts';

type Rows = Optional<DetailsRow>[];

/** The box with all details of a voucher. */
export function createVoucherBox(voucher: Voucher): DetailsBox {
  // The note on personal use needs an explicit `false`. A voucher that doesn't say whether it is a
  // gift gets no such note.
  const { gift, buyer, description } = voucher;
  return createInformationBox()
    .addRows(...describeValue(voucher), ...describeOrigin(voucher), ...describeAccess(voucher))
    .addRows(...describeState(voucher), ...describeRedeem(voucher), ...describeWhatIsLeft(voucher))
    .addCustomValues(voucher.customValues)
    .addRows(...describeNotifications(voucher))
    .addNote(gift === false && message('VOUCHERS.personalUse', formatter().formatDisplayName(buyer)))
    .addNote(description);
}

function describeValue(voucher: Voucher): Rows {
  // With partial redeems the amount and the balance can differ, for example 50 at creation and 20
  // now. The label then says that the amount is the original one.
  const { type, allowPartialRedeems } = voucher;
  return [
    voucher.showConfiguration && row('VOUCHERS.configuration', type?.configuration?.name),
    voucher.showType && row('VOUCHERS.type', type?.name),
    row('VOUCHERS.token', voucher.token),
    row(
      allowPartialRedeems ? 'VOUCHERS.amountAtCreation' : 'VOUCHERS.amount',
      formatInCurrencyOf(type, voucher.amount),
    ),
    row('VOUCHERS.balance', formatInCurrencyOf(type, getVoucherBalance(voucher))),
  ];
}

function describeOrigin({ creationDate, owner, buyer, email, buy }: Voucher): Rows {
  // An email address on the voucher changes the label of `buyer` to issuer. Owner and buyer are
  // linked only if they are someone other than the logged-in user.
  return [
    row('VOUCHERS.creationDate', formatMoment(creationDate)),
    row('VOUCHERS.owner', linkToOther(owner)),
    row(isBlank(email) ? 'VOUCHERS.buyer' : 'VOUCHERS.issuer', linkToOther(buyer)),
    row('VOUCHERS.buyTransaction', formatter().formatTransactionNumber(buy)),
  ];
}

function describeAccess({
  pin = '',
  pinStatusForRedeem,
  creationType,
  email,
  redeemAllowedUsers = [],
}: Voucher): Rows {
  // Decides on both PIN rows. The PIN itself isn't written into the box: its row holds a link that
  // opens a popup on tap.
  const hasPin = !isBlank(pin);
  // The label below follows the number of users: none gives no row, one the singular and two or
  // more the plural.
  const redeemers = redeemAllowedUsers.map((user) => new ProfileLink(user));
  return [
    hasPin &&
      row('VOUCHERS.pin', new EntityLinkField([{ name: message('UI.view') }], { onTap: () => showPin(pin) })),
    hasPin &&
      row(
        'VOUCHERS.pinStatus',
        VoucherPinStatusForRedeemEnumTranslationHandler.translate(pinStatusForRedeem),
      ),
    creationType === VoucherCreationTypeEnum.SENT && row('VOUCHERS.sentToEmail', email),
    redeemers.length > 0 &&
      row(
        redeemers.length === 1 ? 'VOUCHERS.allowedRedeemer' : 'VOUCHERS.allowedRedeemers',
        createBlock('', ...redeemers),
      ),
  ];
}

function describeState({ status, expirationDate, expirationDateComments }: Voucher): Rows {
  // Once a voucher is redeemed its expiration no longer matters. With any other status, including
  // an expired or canceled one, both rows remain.
  const mayExpire = status !== VoucherStatusEnum.REDEEMED;
  return [
    row('VOUCHERS.status', createVoucherStatus(status)),
    mayExpire && row('VOUCHERS.expirationDate', formatMoment(expirationDate)),
    mayExpire && row('VOUCHERS.expirationDateComments', expirationDateComments),
  ];
}

function describeRedeem(voucher: Voucher): Rows {
  // Without a single redeem to describe, the whole group is left out. The date is asked of the
  // voucher and not of the redeem, unlike the other three rows.
  const redeem = getSingleRedeem(voucher);
  if (!redeem) return [];
  return [
    row('VOUCHERS.redeemDate', formatter().formatDateTime(getRedeemDate(voucher))),
    row('VOUCHERS.redeemPlace', linkToOther(redeem.user)),
    row('VOUCHERS.redeemBy', linkToOther(redeem.by)),
    row('VOUCHERS.redeemPayment', formatter().formatTransactionNumber(redeem.payment)),
  ];
}

/** When an open voucher can be redeemed, or how a canceled one was refunded. */
function describeWhatIsLeft(voucher: Voucher): Rows {
  const { status, redeemAfterDate, refundDate } = voucher;
  if (status === VoucherStatusEnum.OPEN) {
    const first = DateTime.read(redeemAfterDate);
    // A time of exactly midnight is taken as a plain day: 00:00 shows only the date, while 00:30
    // and 08:30 show the time too. If there is no date, `first?.hour` isn't 0 and `formatMoment`
    // gets the missing value.
    const format = first?.hour === 0 && first.minute === 0 ? formatDay : formatMoment;
    // The first date is of interest only until it is reached; the weekdays apply for as long as
    // the voucher is open.
    return [
      !voucher.redeemAfterDateReached && row('VOUCHERS.redeemAfterDate', format(redeemAfterDate)),
      row('VOUCHERS.redeemOnWeekDays', formatRedeemDays(voucher.redeemOnWeekDays)),
    ];
  }
  // Reached by every status but open. Only a canceled voucher with a refund date has something to
  // add.
  if (status !== VoucherStatusEnum.CANCELED || !refundDate) return [];
  return [
    row('VOUCHERS.refundDate', formatDay(refundDate)),
    row('VOUCHERS.refundTransaction', formatter().formatTransactionNumber(voucher.refund)),
  ];
}

function describeNotifications({ creationType, email, mobilePhone, enableNotifications }: Voucher): Rows {
  // For a sent voucher `describeAccess` already shows the address. Otherwise one contact is enough
  // for the group: a phone number without an email address still gives the rows.
  if (creationType === VoucherCreationTypeEnum.SENT || (email ?? mobilePhone) === undefined) return [];
  return [
    row('VOUCHERS.email', email),
    row('VOUCHERS.mobilePhone', mobilePhone),
    row('VOUCHERS.enableNotifications', formatter().formatBoolean(enableNotifications)),
  ];
}

function linkToOther(user: User | undefined): Part {
  // Gives no link for a missing user or for the logged-in one, who needn't be pointed to their own
  // profile.
  return user && !LoggedUser.isCurrentUser(user.id) && new ProfileLink(user);
}

function showPin(pin: string): void {
  const title = message('VOUCHERS.viewPin');
  const code = createBlock('pinCode', createPart('', messageHtml('VOUCHERS.yourPin', pin)));
  const popup = new ClosablePopup(code, title);
  // Must follow the creation of the popup: `before` has no effect on an element without a parent,
  // and `code` gets its parent only by being put into the popup.
  code.before(popupTitle(title).element);
  popup.setVisible(true);
}
