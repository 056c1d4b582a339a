import type { DeviceConfirmationStatusEnum } from '@/rest/model/enums';

/** An operation that waits for the approval of a trusted phone. */
export interface DeviceConfirmation {
  readonly id?: string;
  readonly status?: DeviceConfirmationStatusEnum;
  /** What its QR code says, and what the trusted phone signs. */
  readonly qrContent?: string;
}
