/*
 * Lets a payee ask for money and the payer answer. Sending builds an order with the roles turned
 * round, since the requester receives, and stores it through `requestPayment`. The later routes
 * find the stored request by key, check the rights of the member and then change that same object
 * in place. Accepting and rescheduling share `process`, where a date alone decides between paying
 * now and waiting; rejecting and cancelling share `end`.
 */
import {
  type AcceptOrReschedulePaymentRequest,
  PaymentRequestsApi,
} from '@/rest/api/banking/PaymentRequestsApi';
import type { Context } from '../../bank/Context';
import { inDays, iso } from '../../bank/dates';
import { userView } from '../../bank/views';
import type { Feature } from '../../Feature';
import { permit } from '../../http/refusals';
import { invalid } from '../../http/Validation';
import { after } from '../transactions/plans';
import type { PaymentRequest } from '../transactions/records';
import { payRequest, requestPayment } from '../transactions/requests';
import { manages, requestPermissions } from '../transactions/rights';
import { Transactions } from '../transactions/Transactions';
import { transactionSummary } from '../transactions/transactionSummary';
import {
  actorOn,
  checkInstallments,
  otherParty,
  previewDetails,
  previewDirect,
  previewInstallments,
  readFutureDate,
  readOrder,
  typesView,
} from './orders';
import { waysToName } from './waysToName';

/**
 * Taken from the result of `requestPermissions`, so that a misspelled or removed action fails to
 * compile.
 */
type Action = keyof ReturnType<typeof requestPermissions>;

export const paymentRequests: Feature = (bank, routes) => {
  const api = PaymentRequestsApi;
  const find = (key: string) => bank.use(Transactions).get(key, 'paymentRequest');
  // Combines lookup and permission, so that the routes that change a request can't get hold of it
  // without the check. The permission depends on both the member and the request.
  const findFor = (action: Action, key: string, { member }: Context) => {
    const request = find(key);
    permit(requestPermissions(member, request)[action]);
    return request;
  };

  routes.on(api.dataForSendPaymentRequest, ({ owner, to, type }, context) => {
    const requester = context.ownerOrSystem(owner);
    if (!to) return waysToName(bank, requester);
    const payer = otherParty(context, requester, to);
    const { paymentTypes, paymentTypeData } = typesView(
      bank,
      bank.ledger.typesBetween(payer, requester),
      type,
    );
    return {
      paymentTypes,
      paymentTypeData: paymentTypeData && {
        ...paymentTypeData,
        defaultExpirationDate: iso(inDays(7, 23, 59)),
      },
      toUser: payer ? userView(payer) : undefined,
    };
  });

  routes.on(api.sendPaymentRequest, ({ owner, sendPaymentRequest: sent }, context) => {
    const requester = context.ownerOrSystem(owner);
    // The other party is passed as payer and the requester as payee, the reverse of a direct
    // payment.
    const order = readOrder(context, otherParty(context, requester, sent.subject), requester, sent);
    const expirationDate = readExpiration('expirationDate', sent.expirationDate);
    // Unlike in a direct payment, a missing count becomes 0, so a scheduled request without a
    // count is refused.
    const installmentsCount = sent.installmentsCount ?? 0;
    const isScheduled = sent.scheduling === 'scheduled';
    if (isScheduled) checkInstallments(bank, order.type, 'schedulingCount', installmentsCount);
    const firstInstallmentIsImmediate = sent.firstInstallmentIsImmediate === true;
    // For a request that isn't scheduled this is false, and spreading false below adds no
    // properties.
    const terms =
      isScheduled && ({ scheduling: 'scheduled', installmentsCount, firstInstallmentIsImmediate } as const);
    // The requester owns the receiving account, so the actor is compared with the owner of `to`.
    const by = actorOn(context, order.to);
    return transactionSummary(bank, requestPayment(bank, { ...order, by }, { expirationDate, ...terms }));
  });

  routes.on(api.previewPaymentRequest, ({ key }, context) => {
    const request = find(key);
    // Asks for the right to manage the paying account, not for the right to accept, so a preview
    // doesn't depend on `accept` being permitted.
    permit(manages(context.member, request.from));
    const { scheduling = 'direct', installmentsCount = 1, occurrencesCount, occurrenceInterval } = request;
    if (scheduling === 'direct') return previewDirect(context, request);
    const preview = previewDetails(context, request);
    // The first installment falls due today if it is immediate, or else one month from now. The
    // amounts shown depend on the time of the preview, not on when the request was sent.
    const first = after(new Date(), { field: 'months' }, request.firstInstallmentIsImmediate ? 0 : 1);
    return {
      ...preview,
      payment: { ...preview.payment, scheduling, occurrencesCount, occurrenceInterval },
      installments:
        scheduling === 'scheduled' ? previewInstallments(request, installmentsCount, first) : undefined,
      canSetProcessDate: false,
    };
  });

  const process = (request: PaymentRequest, sent: AcceptOrReschedulePaymentRequest, context: Context) => {
    // Read first, so that a date in the past is refused before anything is paid or changed.
    const processDate = readFutureDate('processDate', sent.processDate);
    // With a date nothing is paid yet; the request itself waits as scheduled, and its summary is
    // returned instead of that of a payment.
    const paidWith = processDate ? null : payRequest(bank, request, { by: actorOn(context, request.from) });
    if (processDate) Object.assign(request, { status: 'scheduled', processDate });
    // Set after the payment, so that an error in `payRequest` leaves the earlier comments as they
    // were.
    request.comments = sent.comments || undefined;
    return transactionSummary(bank, paidWith ?? request);
  };
  routes.on(api.acceptPaymentRequest, ({ key, acceptOrReschedulePaymentRequest: sent }, context) =>
    process(findFor('accept', key, context), sent, context),
  );
  routes.on(api.reschedulePaymentRequest, ({ key, acceptOrReschedulePaymentRequest: sent }, context) =>
    process(findFor('reschedule', key, context), sent, context),
  );

  // An empty comment is stored as undefined and thereby also clears an earlier one.
  const end = (request: PaymentRequest, status: 'denied' | 'canceled', comments?: string | null) => {
    request.status = status;
    request.comments = comments || undefined;
  };
  routes.on(api.rejectPaymentRequest, ({ key, body }, context) =>
    end(findFor('reject', key, context), 'denied', body),
  );
  routes.on(api.cancelPaymentRequest, ({ key, body }, context) =>
    end(findFor('cancel', key, context), 'canceled', body),
  );

  routes.on(
    api.changePaymentRequestExpirationDate,
    ({ key, changePaymentRequestExpirationDate: sent }, context) => {
      const request = findFor('changeExpiration', key, context);
      // Reads the date before it changes the other properties, so a refused date leaves the
      // request untouched.
      request.expirationDate = readExpiration('newExpirationDate', sent.newExpirationDate);
      request.changeExpirationDateComments = sent.comments || undefined;
      // Opens the request again whatever its status was; which requests get this far is up to the
      // `changeExpiration` permission.
      request.status = 'open';
    },
  );
};

/**
 * Turns the optional date of `readFutureDate` into a required one, as a request can't be stored
 * here without an expiration.
 */
function readExpiration(property: string, sent: Parameters<typeof readFutureDate>[1]): Date {
  const date = readFutureDate(property, sent);
  if (!date) throw invalid(property, 'Expiration date is required.');
  return date;
}
