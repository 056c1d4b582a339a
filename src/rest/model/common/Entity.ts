/** What anything that the server knows by an identifier may carry. */
export interface Entity {
  readonly id?: string;
  /** The name that an administrator gave for use by programs. */
  readonly internalName?: string;
  readonly name?: string;
  readonly display?: string;
}
