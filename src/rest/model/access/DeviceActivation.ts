import type { SendMediumEnum } from '@/rest/model/enums';
import type { Phone } from '@/rest/model/users/Phone';

/** By which ways a code can reach the user. */
export interface DataForSendingOtp {
  readonly mediums?: readonly SendMediumEnum[];
  readonly phones?: readonly Phone[];
}

/** What it takes to make this phone a trusted device; with a result it is one already. */
export interface DeviceActivationData {
  /** Kept whole. */
  readonly activationResult?: object;
  readonly dataForSendingOtp?: DataForSendingOtp;
}
