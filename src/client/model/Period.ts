/** The periods that the user can choose by a single tap. */
export const Period = { TODAY: 'TODAY', WEEK: 'WEEK', MONTH: 'MONTH' } as const;
export type Period = (typeof Period)[keyof typeof Period];
