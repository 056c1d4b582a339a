/*
 * Turns a user's logins, ratings and accounts into profile sections. The first section collects
 * the connection rows, the ratings and, in the compact case, the balance of the only account, and
 * is hidden if nothing was added. Otherwise each account gets a section of its own with its
 * balance and, if known, its turnover. Values are tested against null throughout, so that a zero
 * counts as a figure and not as missing.
 */
import { Icon } from '@/client/model/Icon';
import type { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import { formatMoney } from '@/client/utils/format/formatMoney';
import { formatter } from '@/client/utils/format/MobileFormatter';
import { formatMoment } from '@/client/utils/format/serverDates';
import { shell } from '@/client/utils/shell';
import { toDecimal } from '@/client/utils/store/values';
import type { PlainKey } from '@/client/utils/text/KeyArguments';
import { message } from '@/client/utils/text/TranslationHelper';
import { ComponentEventHelper } from '@/client/widgets/core/ComponentEventHelper';
import { createBlock } from '@/client/widgets/core/parts';
import { StarsRating } from '@/client/widgets/display/stars/StarsRating';
import type { DetailsRow } from '@/client/widgets/forms/DetailsBox';
import type { Account } from '@/rest/model/banking/Account';
import { JsonHelper } from '@/rest/model/json/JsonHelper';
import type { Rating, UserProfile } from '@/rest/model/users/UserProfile';
import { ProfileSection } from './ProfileSection';

/**
 * Totals can be numbers or strings, and `formatTotal` takes both.
 */
type Total = number | string | undefined;

/** The user's logins, ratings and accounts. */
export function createActivitySections(user: UserProfile): ProfileSection[] {
  const activities = new ProfileSection({ title: message('USERS.activities'), icon: Icon.BAG });
  activities.box.addRows(
    ...getConnectionRows(user),
    createRating('REFERENCES.references', user.references, 'REFERENCES_SEARCH', user),
    createRating('REFERENCES.paymentFeedback', user.paymentFeedbacks, 'FEEDBACKS_SEARCH', user),
  );

  // A single balance without other figures needs no section of its own.
  const { accounts = [] } = user;
  const [only] = accounts;
  // One account with a balance of 0 and no `transactionsAllTime` is compact. If
  // `transactionsAllTime` is 0 it gets its own section, because a count of zero is a figure too.
  const isCompact =
    accounts.length === 1 && only?.status?.balance != null && only.status.transactionsAllTime == null;
  if (isCompact) {
    activities.box.addSection(getAccountTitle(only), null, true);
    activities.box.addRows(...getBalanceRows(only));
  }
  // Checked after the compact balance was added, since that may be all there is to show. A hidden
  // section is still part of the returned list.
  activities.hideIfEmpty();
  return [activities, ...(isCompact ? [] : accounts.map(createAccountSection))];
}

function getConnectionRows(user: UserProfile): DetailsRow[] {
  // Null or undefined means that the status isn't known, so there are no rows at all. False goes
  // on and is shown as the last login, or as never logged in if there is none.
  if (user.online == null) return [];

  const lastLogin = formatMoment(user.lastLogin);
  const absence = lastLogin ? message('USERS.disconnectedStatus', lastLogin) : message('USERS.neverLogged');
  return [
    [message('USERS.connectionStatus'), user.online ? message('USERS.connected') : absence],
    [message('USERS.firstLogin'), formatMoment(user.firstLogin)],
  ];
}

function createRating(
  key: PlainKey,
  rating: Rating | undefined,
  anchor: MobilePageAnchor,
  { id }: UserProfile,
): DetailsRow | null {
  // A missing rating gives no row, while a rating without a `count` still gets one and is treated
  // as having zero entries.
  if (!rating) return null;
  const label = message(key);
  const stars = new StarsRating(JsonHelper.getDouble(rating, 'score'), {
    count: rating.count ?? 0,
    none: 'REFERENCES.ratingNone',
    one: 'REFERENCES.ratingSingular',
    many: 'REFERENCES.ratingPlural',
  });
  const link = createBlock('profileRating', stars);
  ComponentEventHelper.addTapHandler(link, () => shell().navigation.open(anchor, { userId: id }));
  // Otherwise it would be called only by its stars, which may be the same in both rows.
  link.setAttribute('aria-label', `${label}: ${stars.element.getAttribute('aria-label')}`);
  return [label, link];
}

function createAccountSection(account: Account): ProfileSection {
  const section = new ProfileSection({ title: getAccountTitle(account), icon: Icon.ACCOUNTS });
  const { box } = section;
  const { status } = account;
  box.addRows(...getBalanceRows(account));
  // The all-time count decides about both blocks. An account that has figures for the period alone
  // shows just its balance.
  if (status?.transactionsAllTime != null) {
    box.addSection(message('USERS.transactions.activityInPeriod'), null, true);
    box.addRows(
      ...getTurnoverRows(status.transactionsInPeriod, status.receivedInPeriod, status.paidInPeriod),
    );
    box.addSection(message('USERS.transactions.activityAllTime'), null, true);
    box.addRows(...getTurnoverRows(status.transactionsAllTime, status.receivedAllTime, status.paidAllTime));
  }
  return section;
}

function getAccountTitle({ number, type }: Account): string {
  return message('USERS.accountInformation', formatter().formatAccountName(number, type));
}

/**
 * Used for the compact balance and for separate sections, so both show the same two rows. Without
 * a status the amounts are passed on as undefined.
 */
function getBalanceRows({ currency, status }: Account): DetailsRow[] {
  return [
    [message('USERS.transactions.balance'), formatMoney(currency, status?.balance)],
    [message('USERS.transactions.availableBalance'), formatMoney(currency, status?.availableBalance)],
  ];
}

/**
 * A total of 0 still gets its text, whereas a missing one puts `false` in place of the value.
 */
function getTurnoverRows(count: number | undefined, received: Total, paid: Total): DetailsRow[] {
  return [
    [message('USERS.transactions'), formatter().formatInteger(count)],
    [
      message('USERS.transactions.received'),
      received != null && message('USERS.transactions.totalReceived', formatTotal(received)),
    ],
    [
      message('USERS.transactions.paid'),
      paid != null && message('USERS.transactions.totalPaid', formatTotal(paid)),
    ],
  ];
}

/** Formats the total without a currency, and a whole number without decimals. */
function formatTotal(total: Total): string {
  // `Number.isInteger` is false for every string. The number 12 is passed on as it is, while 12.5
  // and the string "12" go through `toDecimal` first.
  return formatter().formatValue(Number.isInteger(total) ? total : toDecimal(total));
}
