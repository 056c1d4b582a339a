/** With what the user confirms an action. */
export const ConfirmActionType = { DEVICE: 'DEVICE', PASSWORD: 'PASSWORD', PIN: 'PIN' } as const;
export type ConfirmActionType = (typeof ConfirmActionType)[keyof typeof ConfirmActionType];
