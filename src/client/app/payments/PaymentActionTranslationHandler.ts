/*
 * Finds the translation key for an action on a payment request or an external payment, in a table
 * by usage and then by action. The outer record must be complete but the inner ones may have gaps,
 * so the compiler demands an entry for a new usage, not for a new action.
 */
import type { PaymentAction, PaymentActionUsage } from '@/client/model/payments/PaymentAction';
import type { TranslationKey } from '@/client/utils/text/MobileKeys';

const KEYS: Readonly<Record<PaymentActionUsage, Partial<Record<PaymentAction, TranslationKey>>>> = {
  CONFIRM_PAYMENT_REQUEST: {
    DENY: 'PAYMENTS.confirmHeading.paymentRequest.DENY',
    CANCEL: 'PAYMENTS.confirmHeading.paymentRequest.CANCEL',
    RESCHEDULE: 'PAYMENTS.confirmHeading.paymentRequest.RESCHEDULE',
  },
  PAYMENT_REQUEST: {
    DENY: 'PAYMENTS.paymentRequestAmount.DENY',
    CANCEL: 'PAYMENTS.paymentRequestAmount.CANCEL',
  },
  CONFIRM_EXTERNAL_PAYMENT: { CANCEL: 'PAYMENTS.confirmHeading.externalPayment.CANCEL' },
  EXTERNAL_PAYMENT: { CANCEL: 'PAYMENTS.externalPaymentAmount.CANCEL' },
};

/** The key is null where an action has no text for the given usage. */
export const PaymentActionTranslationHandler = {
  // EXTERNAL_PAYMENT with DENY finds undefined in the table, which becomes null.
  resolveKey: (usage: PaymentActionUsage, action: PaymentAction | null): TranslationKey | null =>
    (action && KEYS[usage][action]) ?? null,
};
