/** The kind of a payment's flow. Its pages pass it on as the parameter "paymentMode". */
export const PaymentMode = {
  MAKE: 'MAKE',
  RECEIVE: 'RECEIVE',
  REQUEST: 'REQUEST',
  EXTERNAL: 'EXTERNAL',
} as const;
export type PaymentMode = (typeof PaymentMode)[keyof typeof PaymentMode];
