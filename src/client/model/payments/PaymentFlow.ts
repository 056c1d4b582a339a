/** The order of the steps when a payment is received. */
export const PaymentFlow = {
  AMOUNT_FIRST: 'AMOUNT_FIRST',
  USER_FIRST: 'USER_FIRST',
} as const;
export type PaymentFlow = (typeof PaymentFlow)[keyof typeof PaymentFlow];
