export interface DemoSettings {
  tesmarVersion: string;
  locale: string;
  /** Whether guests are shown a welcome page before the login. */
  welcomePage: boolean;
  /** The server's theme; null for the application's own look. */
  theme: {
    contentHash: string;
    definitions?: string;
    advancedDefinitions?: string;
    customStyle?: string;
  } | null;
  /** Texts that the administration changed, by full key. */
  translations: Record<string, string>;
  compatibility: 'NONE' | 'PARTIAL' | 'FULL';
  /** Whether guests may become members by themselves. */
  registration: boolean;
  /** Whether guests register in a wizard instead of on the registration page. */
  registrationWizard: boolean;
  /** Whether some members have names and offers that try to break pages, with scripts or very long words. */
  hasTroublemakers: boolean;
}

export const defaultSettings = (): DemoSettings => ({
  tesmarVersion: '4.17.2',
  locale: 'en',
  welcomePage: true,
  theme: null,
  translations: {},
  compatibility: 'FULL',
  registration: true,
  registrationWizard: false,
  hasTroublemakers: false,
});
