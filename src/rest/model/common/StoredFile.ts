/** A file or a picture that the server keeps. */
export interface StoredFile {
  readonly id?: string;
  readonly name?: string;
  readonly contentType?: string;
  readonly length?: number;
  /** The server sends the address of pictures. That of other files is set when they are shown. */
  url?: string;
}
