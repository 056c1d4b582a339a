/** An address with the text that stands for it. */
export interface LinkData {
  readonly url: string | null;
  readonly text: string | null;
}
