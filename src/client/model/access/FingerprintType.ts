/**
 * What a password in the phone's biometric key store is used for. Entries of the store contain these names, so they
 * can't change.
 */
export const FingerprintType = { LOGIN: 'LOGIN', CONFIRMATION: 'CONFIRMATION' } as const;
export type FingerprintType = (typeof FingerprintType)[keyof typeof FingerprintType];
