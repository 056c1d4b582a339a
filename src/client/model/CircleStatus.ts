/** How far something has come that the user waits for. */
export const CircleStatus = {
  ACCEPTED: 'accepted',
  WAITING: 'waiting',
  CANCELED: 'canceled',
} as const;
export type CircleStatus = (typeof CircleStatus)[keyof typeof CircleStatus];
