/** A file or a picture that the server keeps. */
export interface StoredFile {
  readonly id?: string;
  readonly name?: string;
  readonly contentType?: string;
  readonly length?: number;
  /** Pictures have one; other files get theirs when they are shown. */
  url?: string;
}
