/** How many reads have failed since a card was last requested. In a payment, the first error says "try again". */
export const failedCardReads = { count: 0 };
