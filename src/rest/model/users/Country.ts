/** A country that can be chosen for addresses and phone numbers. */
export interface Country {
  readonly code?: string;
  readonly name?: string;
  readonly dialingCode?: string;
  readonly mobileExample?: string;
  readonly landlineExample?: string;
}
