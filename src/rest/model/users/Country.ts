/** A country as addresses and phone numbers offer it. */
export interface Country {
  readonly code?: string;
  readonly name?: string;
  readonly dialingCode?: string;
  readonly mobileExample?: string;
  readonly landlineExample?: string;
}
