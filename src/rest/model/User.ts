/** A user as others see him. */
export interface User {
  readonly id?: string;
  readonly display?: string;
  /** Whom an operator works for. */
  readonly user?: User;
}
