/** A file that the user chose or a picture that he took. */
export class WrappedFile {
  readonly name: string;
  /** The place within a folder that was chosen whole. */
  readonly relativePath: string;
  readonly type: string;
  size: number;

  /** @param skipResize the picture has its final size already, as the camera's have */
  constructor(
    public file: Blob & Partial<Pick<File, 'name' | 'webkitRelativePath'>>,
    readonly skipResize = false,
  ) {
    this.name = file.name ?? '';
    this.relativePath = file.webkitRelativePath ?? '';
    this.type = file.type;
    this.size = file.size;
  }

  /** A file that was made smaller still counts as the one that the user chose. */
  isSame(other: WrappedFile): boolean {
    return this.name === other.name && this.relativePath === other.relativePath;
  }
}
