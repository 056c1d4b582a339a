/** What the test of all bundles knows of one of them. */
export interface BundleForm {
  /** How many texts it holds. */
  readonly count: number;
  /** The letters of the language beyond a to z, small ones only, as the inside of a character class. */
  readonly letters: string;
  /** Texts that differ from the English one in their placeholders, tags or line breaks: what they hold instead. */
  readonly departures?: Readonly<Record<string, string>>;
}
