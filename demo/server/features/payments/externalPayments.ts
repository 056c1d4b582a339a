/*
 * Lets a member pay someone who is known by an e-mail address or phone number instead of a
 * membership. The preview and the payment itself both go through `read`, which settles who pays,
 * checks the receiver and finds the account, so they accept the same input. Performing hands the
 * order to `payExternally`, and cancelling looks up the stored record and ends it with
 * `endExternalPayment`.
 */
import { ExternalPaymentsApi, type PerformExternalPayment } from '@/rest/api/banking/ExternalPaymentsApi';
import type { Context } from '../../bank/Context';
import type { Member } from '../../bank/Members';
import { ownAccountView } from '../../bank/views';
import type { Feature } from '../../Feature';
import { permit } from '../../http/refusals';
import { isEmail, isPhoneNumber, Validation } from '../../http/Validation';
import { EMAIL, PHONE } from '../access/login';
import { endExternalPayment, payExternally } from '../transactions/requests';
import { manages } from '../transactions/rights';
import { Transactions } from '../transactions/Transactions';
import { transactionSummary } from '../transactions/transactionSummary';
import { actorOn, previewDetails, readDetails, typesView } from './orders';

/** Payments to people who aren't members yet: the money is reserved for them. */
export const externalPayments: Feature = (bank, routes) => {
  const { ledger } = bank;
  const api = ExternalPaymentsApi;
  // Offers the trade type, provided that the payer has an account of the type it draws on.
  // Otherwise the list is empty and `readDetails` refuses the payment with an error on `type`.
  const typesOf = (payer: Member) =>
    [ledger.paymentType('trade')].filter(({ from }) =>
      ledger.accountsOf(payer).some(({ type }) => type === from),
    );

  const read = (context: Context, owner: string, sent: PerformExternalPayment) => {
    const payer = context.actFor(owner);
    const toPrincipalValue = (sent.toPrincipalValue ?? '').trim();
    // Any type other than e-mail, or none at all, is checked as a phone number.
    const isMail = sent.toPrincipalType === EMAIL.internalName;
    const isWellFormed = (isMail ? isEmail : isPhoneNumber)(toPrincipalValue);
    // The receiver must not be found as a member, since a member can be paid by an ordinary
    // payment.
    new Validation()
      .check(isWellFormed, 'toPrincipalValue', `${isMail ? 'E-mail' : 'Mobile phone'} is invalid.`)
      .check(!bank.members.findByPrincipal(toPrincipalValue), 'toPrincipalValue', 'This is a member already.')
      .done();
    const details = readDetails(context, typesOf(payer), sent);
    const from = ledger.account(payer, details.type.from.id);
    return { ...details, from, toPrincipalValue, by: actorOn(context, from) };
  };

  routes.on(api.dataForPerformExternalPayment, ({ owner, type }, { actFor }) => {
    const payer = actFor(owner);
    return {
      principalTypes: [EMAIL, PHONE],
      accounts: ledger.accountsOf(payer).map(ownAccountView),
      ...typesView(bank, typesOf(payer), type),
    };
  });

  routes.on(api.previewExternalPayment, ({ owner, performExternalPayment: sent }, context) => {
    const order = read(context, owner, sent);
    // Tries the reservation and undoes it at once, so that an error from `reserve` already stops
    // the preview but no money stays reserved after it.
    ledger.release(ledger.reserve(order.from, order.amount));
    const preview = previewDetails(context, order);
    const toPrincipalType = sent.toPrincipalType ?? undefined;
    return {
      ...preview,
      payment: { ...preview.payment, toPrincipalType, toPrincipalValue: order.toPrincipalValue },
    };
  });

  routes.on(api.performExternalPayment, ({ owner, performExternalPayment: sent }, context) =>
    transactionSummary(bank, payExternally(bank, read(context, owner, sent))),
  );

  routes.on(api.cancelExternalPayment, ({ key, body }, { member }) => {
    const external = bank.use(Transactions).get(key, 'externalPayment');
    // The right depends on the account that pays, and must be checked before the reservation is
    // ended.
    permit(manages(member, external.from));
    endExternalPayment(bank, external, 'canceled');
    external.comments = body || undefined;
  });
};
