/** What `bundles.test.ts` expects of one bundle. */
export interface BundleForm {
  /** The number of its texts. */
  readonly count: number;
  /** The letters of the language beyond a to z, small ones only, as the inside of a character class. */
  readonly letters: string;
  /** By the key of a text: its placeholders, tags and line breaks, if they differ from those of the English text. */
  readonly departures?: Readonly<Record<string, string>>;
}
