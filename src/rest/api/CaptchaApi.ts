/*
 * Declares the calls to request a captcha, optionally naming the previous one, and to delete one.
 */
import { text } from './kinds';
import { operations } from './operations';

export interface CaptchaResponse {
  /** Absent when another service made the captcha. */
  readonly challenge?: string | null;
  /**
   * Must be present but may be null, unlike `challenge`, which can be omitted.
   */
  readonly response: string | null;
}

export const CaptchaApi = operations('CaptchaApi', {
  deleteCaptcha: { send: 'DELETE /captcha/{id}' },
  newCaptcha: { send: 'POST /captcha', query: { group: text, previousChallenge: text }, result: text },
});
