/** The PIN of this phone as the server keeps it. */
export interface PinResult {
  readonly principal?: string;
  readonly pin?: { readonly id?: string };
  /** Put in front of the typed digits when the PIN is sent to the server. */
  readonly salt?: string;
}
