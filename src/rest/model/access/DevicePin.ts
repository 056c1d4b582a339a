/** What the server tells about the PIN that the user has set on this phone. The PIN itself isn't in it. */
export interface PinResult {
  readonly principal?: string;
  readonly pin?: { readonly id?: string };
  /** Put in front of the typed digits when the PIN is sent to the server. */
  readonly salt?: string;
}
