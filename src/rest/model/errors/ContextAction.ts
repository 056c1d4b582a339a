/** What a plugin call or a payment step was doing; messages of failures are picked by it. */
export const ContextAction = {
  PAYMENT: 'PAYMENT',
  READ_CARD: 'READ_CARD',
  PERSONALIZE_CARD: 'PERSONALIZE_CARD',
  INITIALIZE_CARD: 'INITIALIZE_CARD',
  FORMAT_CARD: 'FORMAT_CARD',
  CANCEL_NFC_TOKEN: 'CANCEL_NFC_TOKEN',
  TICKET: 'TICKET',
} as const;
export type ContextAction = (typeof ContextAction)[keyof typeof ContextAction];
