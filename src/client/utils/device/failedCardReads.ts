/** The failed reads since a card was last requested: a payment lets the user try once more before it gives up. */
export const failedCardReads = { count: 0 };
