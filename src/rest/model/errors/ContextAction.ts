/** What was being done when an error occurred. The error message is chosen by it. */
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
