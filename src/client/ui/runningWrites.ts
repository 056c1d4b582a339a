/** How many writes of all pages are in flight. The user must see the outcome of each, so nothing may reload meanwhile. */
export const runningWrites = { count: 0 };
