/** What can be done with a payment request or an external payment. */
export const PaymentAction = {
  ACCEPT: 'ACCEPT',
  DENY: 'DENY',
  CANCEL: 'CANCEL',
  RESCHEDULE: 'RESCHEDULE',
} as const;
export type PaymentAction = (typeof PaymentAction)[keyof typeof PaymentAction];

/**
 * What an action's text is for: `CONFIRM_…` for a page title, the others for a line such as "Deny request of 5 €".
 */
export const PaymentActionUsage = {
  CONFIRM_PAYMENT_REQUEST: 'CONFIRM_PAYMENT_REQUEST',
  PAYMENT_REQUEST: 'PAYMENT_REQUEST',
  CONFIRM_EXTERNAL_PAYMENT: 'CONFIRM_EXTERNAL_PAYMENT',
  EXTERNAL_PAYMENT: 'EXTERNAL_PAYMENT',
} as const;
export type PaymentActionUsage = (typeof PaymentActionUsage)[keyof typeof PaymentActionUsage];
