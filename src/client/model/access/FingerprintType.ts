/** What a password is kept for in the phone's biometric key store. The names stand in the store's entries. */
export const FingerprintType = { LOGIN: 'LOGIN', CONFIRMATION: 'CONFIRMATION' } as const;
export type FingerprintType = (typeof FingerprintType)[keyof typeof FingerprintType];
