/*
 * Takes payments at a counter, where the shop is the one logged in and the payer is somebody else.
 * Preview, payment, one-time code and device confirmation all go through the same read step, which
 * first checks the shop, then finds the payer, then builds the order from payer to shop.
 * Confirmation is asked of the payer, while the payment also records the member and till that took
 * it.
 */
import type { PerformPayment } from '@/rest/api/banking/PaymentsApi';
import { PosApi } from '@/rest/api/banking/PosApi';
import type { Context } from '../../bank/Context';
import type { Member } from '../../bank/Members';
import { isShop } from '../../bank/rights';
import { accountView, formatAmount, userView } from '../../bank/views';
import type { Feature } from '../../Feature';
import { found, permit } from '../../http/refusals';
import { Cards } from '../cards/Cards';
import { DeviceConfirmations } from '../confirmation/deviceConfirmations';
import { previewOrder, readOrder, typesView } from '../payments/orders';
import { waysToName } from '../payments/waysToName';
import { pay } from '../transactions/payments';
import { transactionSummary } from '../transactions/transactionSummary';

/** A shop takes a payment from the customer at its counter. The customer confirms with their own credential. */
export const receiving: Feature = (bank, routes) => {
  const { ledger } = bank;
  const confirmations = bank.use(DeviceConfirmations);

  bank.views.permissions.add((member) => ({ banking: { payments: { pos: isShop(member) } } }));
  bank.views.userData.add((member) => ({ canReceiveFromNfcTag: isShop(member) }));

  routes.on(PosApi.getPosDataForPos, ({ from, type }, context) => {
    const shop = shopOf(context);
    // Without a payer there are no payment types to offer yet, so the first answer holds only the
    // ways to name one and the shop's accounts.
    if (!from) return { ...waysToName(bank, null), accounts: ledger.accountsOf(shop).map(accountView) };
    const payer = findPayer(context, from);
    return { ...typesView(bank, ledger.typesBetween(payer, shop), type), fromUser: userView(payer) };
  });

  const read = (context: Context, sent: PerformPayment) => {
    const shop = shopOf(context);
    const payer = findPayer(context, sent.subject);
    return { shop, payer, order: readOrder(context, payer, shop, sent) };
  };

  routes.on(PosApi.previewReceivePayment, ({ performPayment: sent }, context) => {
    const { payer, order } = read(context, sent);
    const preview = previewOrder(context, order, sent, payer);
    // The subject goes back as the payer's id, whichever key the request used to name them.
    return { ...preview, payment: { ...preview.payment, subject: payer.id } };
  });
  routes.on(
    PosApi.receivePayment,
    ({ performPayment: sent }, context) => {
      const { payer, order } = read(context, sent);
      const cards = bank.use(Cards);
      const card = cards.findByKey(sent.subject);
      if (card) cards.checkAnswer(card, sent.nfcChallence);
      // Confirmed in the payer's name, because the session belongs to the shop. This has to stand
      // before pay, as does the check of the card's answer.
      context.confirm(payer);
      const payment = pay(bank, { ...order, receivedBy: context.member, till: context.session?.till?.id });
      // Cleared only once pay has returned: a payment that throws leaves the expected answer in
      // place, a finished one uses it up.
      if (card) card.expectedAnswer = undefined;
      return transactionSummary(bank, payment);
    },
    { confirmsItself: true },
  );

  routes.on(PosApi.receivePaymentOtp, ({ medium, performPayment }, context) => {
    bank.credentials.sendCode(read(context, performPayment).payer, medium);
  });
  routes.on(PosApi.receivePaymentCreateDeviceConfirmation, ({ performPayment }, context) => {
    const { shop, payer, order } = read(context, performPayment);
    return confirmations.create(payer, {
      operation: 'Pay at a counter',
      details: { To: shop.name, Amount: formatAmount(order.amount, order.from.currency) },
      asker: context.member,
    });
  });
  routes.on(PosApi.receivePaymentViewDeviceConfirmation, ({ id }, { member }) =>
    confirmations.view(id, member),
  );
  routes.on(PosApi.receivePaymentDeleteDeviceConfirmation, ({ id }, { member }) =>
    confirmations.delete(id, member),
  );
  routes.raw('GET /pos/device-confirmations/{id}/qr-code', ({ id }, { member }) =>
    confirmations.qrCode(id, member),
  );
};

function shopOf({ member, actFor }: Context): Member {
  // The right is checked on the member who is logged in, but the money goes to the one that actFor
  // returns, which is who the other methods treat as the shop.
  permit(isShop(member));
  return actFor('self');
}

function findPayer({ bank, actFor }: Context, key: string | null | undefined): Member {
  // The key alone is not enough: the member found must also be listed and must not be the shop
  // itself. An unknown key, an unlisted member and the shop's own key all end in the same refusal.
  const payer = bank.members.find(key);
  const customers = bank.members.listed().filter((member) => member !== actFor('self'));
  return found(
    customers.find((member) => member === payer),
    'User',
  );
}
