/** How many reads have failed since a card was last requested: in a payment, only the first error says "try again". */
export const failedCardReads = { count: 0 };
