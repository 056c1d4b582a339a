/** The result of checking the server address that the user typed. */
export const ConfigurationStatus = { INVALID_URL: 'INVALID_URL', CONFIGURED: 'CONFIGURED' } as const;
export type ConfigurationStatus = (typeof ConfigurationStatus)[keyof typeof ConfigurationStatus];
