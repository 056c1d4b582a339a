/** Whether the application serves a member's phone or a shop's point of sale. */
export const AppMode = { USER: 'USER', POS: 'POS', BOTH: 'BOTH' } as const;
export type AppMode = (typeof AppMode)[keyof typeof AppMode];
