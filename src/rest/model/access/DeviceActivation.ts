import type { SendMediumEnum } from '@/rest/model/enums';
import type { Phone } from '@/rest/model/users/Phone';

/** By which ways a code can reach the user. */
export interface DataForSendingOtp {
  readonly mediums?: readonly SendMediumEnum[];
  readonly phones?: readonly Phone[];
}

/** This phone as a trusted device. */
export interface ActivationResult {
  readonly device?: { readonly id?: string };
  /** Signs confirmations. */
  readonly key?: string;
}

/** Where a code went, and the device that waits for it. */
export interface SendActivationCodeResult {
  readonly sentTo?: string;
  readonly device?: { readonly id?: string };
}

/** What it takes to make this phone a trusted device; with a result it is one already. */
export interface DeviceActivationData {
  /** Kept whole. */
  readonly activationResult?: ActivationResult;
  readonly dataForSendingOtp?: DataForSendingOtp;
}
