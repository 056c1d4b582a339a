/** Since the last card was asked for: a payment asks once for another try before it gives up. */
export const failedCardReads = { count: 0 };
