/** What can be done with a payment request or an external payment. */
export const PaymentAction = {
  ACCEPT: 'ACCEPT',
  DENY: 'DENY',
  CANCEL: 'CANCEL',
  RESCHEDULE: 'RESCHEDULE',
} as const;
export type PaymentAction = (typeof PaymentAction)[keyof typeof PaymentAction];

/** Where an action is named: `CONFIRM_…` is the heading of its confirmation, the others are a line with the amount. */
export const PaymentActionUsage = {
  CONFIRM_PAYMENT_REQUEST: 'CONFIRM_PAYMENT_REQUEST',
  PAYMENT_REQUEST: 'PAYMENT_REQUEST',
  CONFIRM_EXTERNAL_PAYMENT: 'CONFIRM_EXTERNAL_PAYMENT',
  EXTERNAL_PAYMENT: 'EXTERNAL_PAYMENT',
} as const;
export type PaymentActionUsage = (typeof PaymentActionUsage)[keyof typeof PaymentActionUsage];
