/** The properties that most objects of the server have. */
export interface Entity {
  readonly id?: string;
  /** The name that an administrator gave for use by programs. */
  readonly internalName?: string;
  readonly name?: string;
  readonly display?: string;
}
