/** How well this version of the application works with the server. */
export const AppCompatibility = {
  NONE: 'NONE',
  PARTIAL: 'PARTIAL',
  FULL: 'FULL',
} as const;
export type AppCompatibility = (typeof AppCompatibility)[keyof typeof AppCompatibility];
