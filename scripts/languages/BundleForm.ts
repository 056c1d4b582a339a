/** What `bundles.test.ts` expects of the bundle with the texts of one language. */
export interface BundleForm {
  /** The number of texts in the bundle, which tells when some were lost. */
  readonly count: number;
  /** The language's lower-case letters besides a to z, as they stand between the brackets of a regular expression. */
  readonly letters: string;
  /** By the key of a text: its placeholders, tags and line breaks, if they differ from those of the English text. */
  readonly departures?: Readonly<Record<string, string>>;
}
