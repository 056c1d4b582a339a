import { text } from '@/rest/api/kinds';
import { operations } from '@/rest/api/operations';

export interface CaptchaResponse {
  /** Identifies the server's own captcha. Absent if an external service provides the captcha. */
  readonly challenge?: string | null;
  readonly response: string | null;
}

export const CaptchaApi = operations('CaptchaApi', {
  deleteCaptcha: { send: 'DELETE /captcha/{id}' },
  newCaptcha: { send: 'POST /captcha', query: { group: text, previousChallenge: text }, result: text },
});
