/**
 * How the application is used: by a user, or as a shop's point of sale. `BOTH` is for pages that can be opened either
 * way.
 */
export const AppMode = { USER: 'USER', POS: 'POS', BOTH: 'BOTH' } as const;
export type AppMode = (typeof AppMode)[keyof typeof AppMode];
