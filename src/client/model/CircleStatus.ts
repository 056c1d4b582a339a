/** The state of an operation that the user waits for, shown as a symbol in a circle. */
export const CircleStatus = {
  ACCEPTED: 'accepted',
  WAITING: 'waiting',
  CANCELED: 'canceled',
} as const;
export type CircleStatus = (typeof CircleStatus)[keyof typeof CircleStatus];
