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
import { keysByName, translationHandler } from './translationHandler';

export const TransactionAuthorizationStatusEnumTranslationHandler = translationHandler(
  keysByName(TransactionAuthorizationStatusEnum, 'PAYMENTS.authStatus.'),
);

export const TransferDirectionEnumTranslationHandler = translationHandler(
  keysByName(TransferDirectionEnum, 'ACCOUNTS.direction.'),
);

export const InstallmentStatusEnumTranslationHandler = translationHandler(
  keysByName(InstallmentStatusEnum, 'PAYMENTS.installmentStatus.'),
);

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
