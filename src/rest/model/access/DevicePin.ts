/** The PIN of this phone as the server keeps it. */
export interface PinResult {
  readonly principal?: string;
  readonly pin?: { readonly id?: string };
  /** Goes in front of the typed digits. */
  readonly salt?: string;
}
