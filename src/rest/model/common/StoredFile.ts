/** A file or a picture that the server keeps. */
export interface StoredFile {
  readonly id?: string;
  readonly name?: string;
  readonly contentType?: string;
  readonly length?: number;
  /** The address of the file. If the server doesn't send it, it is set when the file is shown. */
  url?: string;
}
