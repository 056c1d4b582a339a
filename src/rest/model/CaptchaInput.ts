import type { CaptchaProviderEnum } from './enums';

/** How the server wants to know that a person is asking. */
export interface CaptchaInput {
  readonly provider?: CaptchaProviderEnum;
}
