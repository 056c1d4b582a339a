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

/** Not every action has a text of its own in every place. */
export const PaymentActionTranslationHandler = {
  resolveKey: (usage: PaymentActionUsage, action: PaymentAction | null): TranslationKey | null =>
    (action && KEYS[usage][action]) ?? null,
};
