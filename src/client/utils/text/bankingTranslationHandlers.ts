/*
 * Connects the states, directions and periods of banking data with their translation keys. Each
 * enum is combined with a key prefix, and the resulting table goes to a handler that looks up the
 * text for a constant. Most enums have one text per constant, but a period has several, so its
 * handler also needs a usage.
 */
import { Period } from '@/client/model/Period';
import {
  ExternalPaymentStatusEnum,
  InstallmentStatusEnum,
  PaymentRequestStatusEnum,
  RecurringPaymentStatusEnum,
  ScheduledPaymentStatusEnum,
  TicketStatusEnum,
  TransactionAuthorizationStatusEnum,
  TransferDirectionEnum,
} from '@/rest/model/enums';
import { keysByName, translationHandler, usageTranslationHandler } from './translationHandler';

/**
 * The prefix brings its own final dot, here and in the tables below.
 */
export const TransactionAuthorizationStatusEnumTranslationHandler = translationHandler(
  keysByName(TransactionAuthorizationStatusEnum, 'PAYMENTS.authStatus.'),
);

export const TransferDirectionEnumTranslationHandler = translationHandler(
  keysByName(TransferDirectionEnum, 'ACCOUNTS.direction.'),
);

export const InstallmentStatusEnumTranslationHandler = translationHandler(
  keysByName(InstallmentStatusEnum, 'PAYMENTS.installmentStatus.'),
);

/**
 * These texts are under "TRANSACTIONS", unlike those of the other payment states, which are under
 * "PAYMENTS".
 */
export const ExternalPaymentStatusEnumTranslationHandler = translationHandler(
  keysByName(ExternalPaymentStatusEnum, 'TRANSACTIONS.externalPaymentStatus.'),
);

export const PaymentRequestStatusEnumTranslationHandler = translationHandler(
  keysByName(PaymentRequestStatusEnum, 'PAYMENTS.paymentRequestStatus.'),
);

export const RecurringPaymentStatusEnumTranslationHandler = translationHandler(
  keysByName(RecurringPaymentStatusEnum, 'PAYMENTS.recurringPaymentStatus.'),
);

export const ScheduledPaymentStatusEnumTranslationHandler = translationHandler(
  keysByName(ScheduledPaymentStatusEnum, 'PAYMENTS.scheduledPaymentStatus.'),
);

export const TicketStatusEnumTranslationHandler = translationHandler(
  keysByName(TicketStatusEnum, 'TICKETS.status.'),
);

/**
 * Every row covers the same enum under another prefix. A new row also extends `PeriodUsage`, which
 * is derived from the row names.
 */
const PERIOD_TEXTS = {
  RESULTS: keysByName(Period, 'TRANSACTIONS.result.period.'),
  HEADING: keysByName(Period, 'TRANSACTIONS.heading.period.'),
  PERIOD: keysByName(Period, 'TRANSACTIONS.period.'),
  RECEIVED: keysByName(Period, 'TRANSACTIONS.received.period.'),
  SPENT: keysByName(Period, 'TRANSACTIONS.spent.period.'),
};

/** The texts that exist in one version for each period, such as "Received today" and "Received this week". */
export type PeriodUsage = keyof typeof PERIOD_TEXTS;

/**
 * Callers name the row first and then the period.
 */
export const PeriodTranslationHandler = usageTranslationHandler(PERIOD_TEXTS);
