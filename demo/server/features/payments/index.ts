/*
 * Sets up the payments feature: payment types and their terms, the permissions shown to members,
 * and the routes for direct payments. A direct payment is read by `read` into an order, which
 * `previewOrder` or `performOrder` then handles, so both see the same payer, payee and checks.
 * Payment requests, external payments and invoices register their own routes from here on the same
 * bank.
 */
import { PaymentsApi, type PerformPayment } from '@/rest/api/banking/PaymentsApi';
import type { Bank } from '../../bank/Bank';
import type { Context } from '../../bank/Context';
import { defineField } from '../../bank/customFields';
import { traderOf } from '../../bank/rights';
import { ownAccountView, userView } from '../../bank/views';
import type { Feature } from '../../Feature';
import { externalPayments } from './externalPayments';
import { invoices } from './invoices';
import { otherParty, performOrder, previewOrder, readOrder, typesView } from './orders';
import { PaymentTerms } from './PaymentTerms';
import { paymentRequests } from './paymentRequests';
import { waysToName } from './waysToName';

export const payments: Feature = (bank, routes) => {
  const { ledger } = bank;
  setTerms(bank);

  bank.views.permissions.add((member) => {
    // Judges by the accounts of the member whom `traderOf` returns, who may be someone other than
    // the member asking. Without any account, every permission below is false.
    const owner = traderOf(member);
    const pays = ledger.accountsOf(owner).length > 0;
    // Paying oneself needs more than an account: there must be a payment type that leads from the
    // owner's accounts to the owner's accounts.
    return {
      banking: {
        payments: { user: pays, system: pays, self: ledger.typesBetween(owner, owner).length > 0 },
        paymentRequests: { sendToUser: pays, sendToSystem: pays },
        externalPayments: { perform: pays, cancel: pays },
        tickets: { approve: pays },
      },
    };
  });

  routes.on(PaymentsApi.dataForPerformPayment, ({ owner, to, type }, context) => {
    const payer = context.ownerOrSystem(owner);
    // Without a receiver the payment types can't be known yet, so the form first learns how a
    // receiver can be chosen.
    if (!to) return waysToName(bank, payer);
    const payee = otherParty(context, payer, to);
    return {
      ...typesView(bank, ledger.typesBetween(payer, payee), type),
      toUser: payee ? userView(payee) : undefined,
      accounts: ledger.accountsOf(payer).map(ownAccountView),
    };
  });

  // The payer is resolved before the payee, because the subject `self` and the list of allowed
  // users both depend on the payer.
  const read = (context: Context, owner: string, sent: PerformPayment) => {
    const payer = context.ownerOrSystem(owner);
    return readOrder(context, payer, otherParty(context, payer, sent.subject), sent);
  };
  routes.on(PaymentsApi.previewPayment, ({ owner, performPayment: sent }, context) =>
    previewOrder(context, read(context, owner, sent), sent),
  );
  routes.on(PaymentsApi.performPayment, ({ owner, performPayment: sent }, context) =>
    performOrder(context, read(context, owner, sent), sent),
  );

  paymentRequests(bank, routes);
  externalPayments(bank, routes);
  invoices(bank, routes);
};

/** Adds payment types for a membership fee and for donations, and sets the terms of payments, such as installments. */
function setTerms(bank: Bank): void {
  // Both new types borrow the account types of `toFund`, so they are possible between the same
  // parties as that type.
  const { ledger } = bank;
  const { from, to } = ledger.paymentType('toFund');
  const choices = { garden: 'Community garden', library: 'Tool library', festival: 'River festival' };
  ledger.paymentTypes.push(
    { ...bank.named('membership', 'Membership fee'), from, to },
    {
      ...bank.named('donation', 'Donation'),
      from,
      to,
      customFields: [
        defineField(bank, 'project', 'Project', 'singleSelection', { choices, required: true }),
        defineField(bank, 'dedication', 'In the name of'),
      ],
    },
  );
  const terms = bank.use(PaymentTerms);
  // `checkInstallments` then accepts 1 to 12 installments for a trade payment and refuses 13. A
  // type whose terms have no maximum counts as 0 and accepts none.
  terms.change('trade', { maxInstallments: 12, allowsRecurringPayments: true });
  // `readDetails` compares the sent amount with this one, so a fee of 12.50 is refused.
  terms.change('membership', { fixedAmount: '12.00', allowsRecurringPayments: true });
  terms.change('donation', { confirmationMessage: 'Thank you! Donations can not be taken back.' });
  terms.change('fromFund', { descriptionAvailability: 'required' });
}
