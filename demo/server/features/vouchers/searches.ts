/*
 * Answers the searches for vouchers and for their movements, along with the data that the search
 * forms need. A search first settles for which user it is made, then filters the store's full list
 * by that user's access and by the query, and finally cuts the result into pages. Rows become
 * views only after that choice.
 */
import { VouchersApi } from '@/rest/api/banking/VouchersApi';
import type { Bank } from '../../bank/Bank';
import { inPeriod } from '../../bank/dates';
import { mayActFor } from '../../bank/rights';
import { isAmong, isInRange } from '../../bank/search';
import { userView } from '../../bank/views';
import { paged } from '../../http/paging';
import type { Routes } from '../../http/Routes';
import { CODE_MASK, type IssuedVoucher, Vouchers } from './Vouchers';
import { holds, kindView, movementView, voucherRow } from './views';

export function serveSearches(bank: Bank, routes: Routes): void {
  const store = bank.use(Vouchers);
  const since = { since: '4.15' } as const;
  const types = () => store.kinds.map((kind) => kindView(bank, kind));

  routes.on(
    VouchersApi.getUserVouchersDataForSearch,
    () => ({ query: {}, types: types(), mask: CODE_MASK }),
    since,
  );

  routes.on(VouchersApi.searchUserVouchers, (query, { actFor }) => {
    const user = actFor(query.user);
    // For a shop, 'redeemed' finds vouchers with a movement at its counter, and a top-up counts as
    // well. Other relations find the vouchers that the user holds.
    const isOwn = (voucher: IssuedVoucher) =>
      query.relation === 'redeemed'
        ? store.movementsOf(voucher).some((movement) => movement.user === user)
        : holds(user, voucher);
    // A voucher must pass each test. Filters that are left out let it through: any token starts
    // with the empty text, and a missing creationType is replaced by the voucher's own.
    const rows = store.all.filter(
      (voucher) =>
        isOwn(voucher) &&
        isAmong(voucher.status, query.statuses) &&
        isAmong(voucher.kind.id, query.types) &&
        voucher.token.startsWith(query.token ?? '') &&
        voucher.creationType === (query.creationType ?? voucher.creationType) &&
        isInRange(voucher.amount, query.amountRange) &&
        inPeriod(query.creationPeriod)(voucher.date) &&
        inPeriod(query.expirationPeriod)(voucher.expires),
    );
    return paged(rows, query, (voucher) => voucherRow(bank, voucher));
  });

  routes.on(
    VouchersApi.getUserVoucherTransactionsDataForSearch,
    ({ user }, { actFor }) => {
      const shop = actFor(user);
      const operators = bank.members.operatorsOf(shop).map(userView);
      return { query: {}, types: types(), operators };
    },
    since,
  );

  routes.on(
    VouchersApi.searchUserVoucherTransactions,
    (query, { actFor }) => {
      const shop = actFor(query.user);
      // Before 4.16 a query names one kind at most. Wrapping and flattening turns 'redeem' into a
      // list of one, and a missing kind into an empty list.
      const kinds = bank.isOlderThan('4.16') ? [query.kind ?? []].flat() : query.kinds;
      // Access is decided by the shop of each movement and not by who holds the voucher, so buyers
      // don't find their vouchers' movements at a shop here.
      const rows = store.movements.filter(
        ({ user, kind, voucher, transfer }) =>
          mayActFor(shop, user) &&
          isAmong(kind, kinds) &&
          isAmong(voucher.kind.id, query.types) &&
          inPeriod(query.datePeriod)(transfer.date),
      );
      return paged(rows, query, (movement) => movementView(bank, movement));
    },
    since,
  );
}
