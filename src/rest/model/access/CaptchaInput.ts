import type { CaptchaProviderEnum } from '@/rest/model/enums';

/** How the user must prove to the server that they are a person. */
export interface CaptchaInput {
  readonly provider?: CaptchaProviderEnum;
}
