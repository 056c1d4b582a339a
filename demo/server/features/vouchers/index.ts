/*
 * Sets up the vouchers of the bank: it adds the first data, extends the bank's shared views, and
 * registers the routes. The routes for a single voucher are here, the others come from the
 * neighbouring modules, and they work on the same store, which they get from the bank. Access to a
 * voucher depends on two helpers: held admits its holders, while seenMovements also admits a shop
 * at which the voucher was used.
 */
import { VouchersApi } from '@/rest/api/banking/VouchersApi';
import type { Bank } from '../../bank/Bank';
import type { Context } from '../../bank/Context';
import { isShop, mayActFor } from '../../bank/rights';
import { getByKey } from '../../bank/search';
import { drawQrCode } from '../../drawQrCode';
import type { Feature } from '../../Feature';
import { paged } from '../../http/paging';
import { inline } from '../../http/Reply';
import type { Routes } from '../../http/Routes';
import { permit } from '../../http/refusals';
import { mayBuy, serveBuying } from './buying';
import { addFirstVouchers } from './firstData';
import { mailVoucher } from './letters';
import { serveRedeeming } from './redeeming';
import { serveSearches } from './searches';
import { serveToppingUp } from './toppingUp';
import { type IssuedVoucher, Vouchers } from './Vouchers';
import { holds, movementRow, movementView, voucherView } from './views';

export const vouchers: Feature = (bank, routes) => {
  addFirstVouchers(bank);
  addToViews(bank);
  for (const serve of [serveBuying, serveRedeeming, serveToppingUp, serveSearches, serveDetails])
    serve(bank, routes);
};

function addToViews(bank: Bank): void {
  const store = bank.use(Vouchers);
  // A function and not a value, so that the version is asked whenever a view is built.
  const isNew = () => !bank.isOlderThan('4.15');
  bank.views.permissions.add((member) => {
    const buy = mayBuy(member);
    const redeem = isShop(member);
    const isAdmin = member.role === 'administrator';
    // Buying and redeeming exclude each other, because mayBuy refuses shops. An administrator can
    // view both sides but gets neither right here.
    const rights = {
      buy,
      send: buy && isNew(),
      viewVouchers: buy || isAdmin,
      redeem,
      topUp: redeem && isNew(),
      viewTransactions: redeem || isAdmin,
    };
    return { vouchers: { vouchers: [rights] } };
  });
  bank.views.userData.add(() => ({ topUpEnabled: isNew() }));
  // Links a transaction to its vouchers. A purchase is looked for first and may lead to several
  // vouchers, whereas a movement is a single one. Transactions that have nothing to do with
  // vouchers add an empty object.
  bank.views.transaction.add(({ id }) => {
    const bought = store.all.filter(({ buy }) => buy?.transactionId === id);
    if (bought.length > 0) return { boughtVouchers: bought.map((voucher) => ({ id: voucher.id })) };
    // The transfer of a chargeback is passed over, so such a transaction gets no link to a voucher
    // movement.
    const movement = store.movements.find(
      ({ kind, transfer }) => kind !== 'chargeback' && transfer.transactionId === id,
    );
    return movement && isNew() ? { voucherTransaction: movementView(bank, movement) } : {};
  });
}

function serveDetails(bank: Bank, routes: Routes): void {
  const store = bank.use(Vouchers);
  const since = { since: '4.15' } as const;
  // Stricter than seenMovements: a shop that has redeemed from the voucher is refused here, too.
  // It guards the QR code, the PIN block and the e-mail.
  const held = (key: string, { member }: Context) => {
    const voucher = store.get(key);
    permit(holds(member, voucher));
    return voucher;
  };
  /** Buyer and owner see all movements of a voucher, a shop only those at its own counter. */
  const seenMovements = (voucher: IssuedVoucher, { member }: Context) => {
    const isHolder = holds(member, voucher);
    const movements = store.movementsOf(voucher).filter(({ user }) => isHolder || mayActFor(member, user));
    // A holder may look at a voucher that was never used. For anyone else an empty list means that
    // the voucher is none of their business, so it is refused.
    permit(isHolder || movements.length > 0);
    return movements;
  };

  routes.on(VouchersApi.viewVoucher, ({ key }, context) => {
    const voucher = store.get(key);
    // Called for its refusal alone; the list isn't needed here.
    seenMovements(voucher, context);
    return voucherView(voucher, context);
  });
  // The code in the picture is the voucher's token, the same one that a shop enters to redeem.
  routes.raw('GET /vouchers/{key}/qr-code', ({ key }, context) =>
    inline(drawQrCode(held(key, context).token)),
  );
  routes.on(
    VouchersApi.unblockVoucherPin,
    ({ key }, context) => {
      // Starting again from zero lifts the block, because it depends on this count. The PIN stays
      // the same.
      held(key, context).wrongPins = 0;
    },
    since,
  );
  routes.on(
    VouchersApi.resendVoucherEmail,
    ({ key }, context) => mailVoucher(bank, held(key, context)),
    since,
  );
  routes.on(
    VouchersApi.searchVoucherTransactions,
    (query, context) => paged(seenMovements(store.get(query.key), context), query, movementRow),
    since,
  );
  routes.on(
    VouchersApi.viewVoucherTransaction,
    ({ id }, context) => {
      const movement = getByKey(store.movements, id, 'VoucherTransaction');
      // The movement is looked up among those of its own voucher that the member may see. This
      // compares objects, so both lists must hold the same ones.
      permit(seenMovements(movement.voucher, context).includes(movement));
      const { payment, ...view } = movementView(bank, movement);
      // Only the shop sees the payment, as it is between the shop and the system.
      return mayActFor(context.member, movement.user) ? { ...view, payment } : view;
    },
    since,
  );
}
