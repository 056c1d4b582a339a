import type { DeviceConfirmationStatusEnum } from '@/rest/model/enums';

/** An operation that waits for the approval of a trusted phone. */
export interface DeviceConfirmation {
  readonly id?: string;
  readonly status?: DeviceConfirmationStatusEnum;
  /** The text of its QR code, which the trusted phone signs. */
  readonly qrContent?: string;
}
