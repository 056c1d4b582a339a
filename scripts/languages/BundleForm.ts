/** What `bundles.test.ts` expects of the bundle with the texts of one language. */
export interface BundleForm {
  /** Another language: whatever text its bundle holds, this one holds too, so that none is forgotten or lost. */
  readonly covers?: string;
  /** The keys of that language's texts that this bundle lacks nevertheless. */
  readonly lacks?: readonly string[];
  /** The language's lower-case letters besides a to z, as they stand between the brackets of a regular expression. */
  readonly letters: string;
  /** By the key of a text: its placeholders, tags and line breaks, if they differ from those of the English text. */
  readonly departures?: Readonly<Record<string, string>>;
}
