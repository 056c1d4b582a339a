/** A payment as the server would make it. */
export interface PaymentPreview {
  // Rates of servers before 4.17
  readonly ARate?: string;
  readonly DRate?: string;
  readonly previousDRate?: string;
  readonly transferDRate?: string;
}
