/** The periods that accounts and histories offer at a tap. */
export const Period = { TODAY: 'TODAY', WEEK: 'WEEK', MONTH: 'MONTH' } as const;
export type Period = (typeof Period)[keyof typeof Period];
