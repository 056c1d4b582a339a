/** The ids of the messages that the user has read since they left the list, which then shows them as read. */
export const readMessages = new Set<string>();
