import type { SendMediumEnum } from '@/rest/model/enums';
import type { Phone } from '@/rest/model/users/Phone';

/** Whether a code can be sent to the user by e-mail or text message, and to which phones. */
export interface DataForSendingOtp {
  readonly mediums?: readonly SendMediumEnum[];
  readonly phones?: readonly Phone[];
}

/** What the server returns once this phone is a trusted device. */
export interface ActivationResult {
  readonly device?: { readonly id?: string };
  /** The key with which this phone signs confirmations. */
  readonly key?: string;
}

/** Where an activation code was sent, and the device that it will activate. */
export interface SendActivationCodeResult {
  readonly sentTo?: string;
  readonly device?: { readonly id?: string };
}

/** The server either makes this phone a trusted device at once, or states how it can send an activation code. */
export interface DeviceActivationData {
  /** The phone stores this object as it is. */
  readonly activationResult?: ActivationResult;
  readonly dataForSendingOtp?: DataForSendingOtp;
}
