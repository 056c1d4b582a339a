/** What the user confirms an action with. */
export const ConfirmActionType = { DEVICE: 'DEVICE', PASSWORD: 'PASSWORD', PIN: 'PIN' } as const;
export type ConfirmActionType = (typeof ConfirmActionType)[keyof typeof ConfirmActionType];

/** The prefix of the id of an approved device confirmation, when the id is sent in place of a password. */
export const DEVICE_CONFIRMATION_PREFIX = 'confirmation:';
