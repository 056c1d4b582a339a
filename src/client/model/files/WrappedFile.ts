/** A file that the user chose, or a picture that they took. */
export class WrappedFile {
  readonly name: string;
  /** The path of the file within its folder, when the user chose a whole folder. */
  readonly relativePath: string;
  readonly type: string;
  size: number;

  /** @param skipResize the picture already has its final size, as pictures from the camera do */
  constructor(
    public file: Blob & Partial<Pick<File, 'name' | 'webkitRelativePath'>>,
    readonly skipResize = false,
  ) {
    this.name = file.name ?? '';
    this.relativePath = file.webkitRelativePath ?? '';
    this.type = file.type;
    this.size = file.size;
  }

  /** A scaled-down picture still counts as the file that the user chose. */
  isSame(other: WrappedFile): boolean {
    return this.name === other.name && this.relativePath === other.relativePath;
  }
}
