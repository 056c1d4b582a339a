/** With what the user confirms an action. */
export const ConfirmActionType = { DEVICE: 'DEVICE', PASSWORD: 'PASSWORD', PIN: 'PIN' } as const;
export type ConfirmActionType = (typeof ConfirmActionType)[keyof typeof ConfirmActionType];

/** Stands before the id of an approved device confirmation where that is sent in place of a password. */
export const DEVICE_CONFIRMATION_PREFIX = 'confirmation:';
