/** The kind of a payment. The pages of a payment pass it on as the parameter "paymentMode". */
export const PaymentMode = {
  MAKE: 'MAKE',
  RECEIVE: 'RECEIVE',
  REQUEST: 'REQUEST',
  EXTERNAL: 'EXTERNAL',
} as const;
export type PaymentMode = (typeof PaymentMode)[keyof typeof PaymentMode];
