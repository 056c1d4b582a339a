export interface Bundle<Text> {
  texts: Record<string, Text>;
  countries: [code: string, name: string][];
}

export const LOCALES: readonly string[];

export function bundleFile(locale: string): string;

/** The English bundle, which alone knows how many arguments a text takes. */
export function readBundle(): Bundle<{ value: string; args: number }>;
export function readBundle(locale: string): Bundle<string>;

export function placeholders(text: string): number[];
