/** How the user unlocks the passwords that the phone stores. */
export const BiometricType = {
  FINGERPRINT: 'FINGERPRINT',
  FACE: 'FACE',
} as const;
export type BiometricType = (typeof BiometricType)[keyof typeof BiometricType];
