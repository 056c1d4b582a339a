/** What the phone unlocks stored passwords with. */
export const BiometricType = {
  FINGERPRINT: 'FINGERPRINT',
  FACE: 'FACE',
} as const;
export type BiometricType = (typeof BiometricType)[keyof typeof BiometricType];
