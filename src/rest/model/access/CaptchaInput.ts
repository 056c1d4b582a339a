import type { CaptchaProviderEnum } from '@/rest/model/enums';

/** How the server wants to know that a person is asking. */
export interface CaptchaInput {
  readonly provider?: CaptchaProviderEnum;
}
