/** What `bundles.test.ts` expects of one bundle. */
export interface BundleForm {
  /** The number of its texts. */
  readonly count: number;
  /** The letters of the language beyond a to z, small ones only, as the inside of a character class. */
  readonly letters: string;
  /** For texts whose placeholders, tags or line breaks differ from the English text: the ones that they have. */
  readonly departures?: Readonly<Record<string, string>>;
}
