import { boolean, integer, object, required, text } from '@/rest/api/kinds';
import { operations } from '@/rest/api/operations';
import type { Auth, LoginResult } from '@/rest/model/access/Auth';
import type { DataForChangeForgottenPassword } from '@/rest/model/access/PasswordInput';
import type { DataForLogin } from '@/rest/model/common/MobileData';
import { SendMediumEnum, type SessionSourceEnum } from '@/rest/model/enums';
import type { CaptchaResponse } from './CaptchaApi';

export interface ForgottenPasswordRequest {
  /** The user's id, or the text that the user typed to identify themselves. */
  readonly user: string | null;
  readonly sendMedium: SendMediumEnum | null;
  readonly captcha?: CaptchaResponse | null;
}

export interface ChangeForgottenPassword {
  /** Absent if the server generates the password. */
  readonly newPassword?: string | null;
  readonly securityAnswer?: string | null;
  readonly user?: string | null;
  readonly code?: string | null;
  /** Comes with a link that the server sent, and replaces `user` and `code`. */
  readonly key?: string | null;
}

export const AuthApi = operations('AuthApi', {
  changeForgottenPassword: {
    send: 'POST /auth/forgotten-password',
    body: { changeForgottenPassword: object<ChangeForgottenPassword> },
    once: true,
  },
  forgottenPasswordRequest: {
    send: 'POST /auth/forgotten-password/request',
    body: { forgottenPasswordRequest: object<ForgottenPasswordRequest> },
    once: true,
    result: object<{ readonly sendMedium?: SendMediumEnum; readonly sentTo?: readonly string[] }>,
  },
  getAuth: { send: 'GET /auth', query: { maxAccounts: integer }, result: object<Auth> },
  getDataForChangeForgottenPassword: {
    send: 'GET /auth/forgotten-password/data-for-change',
    query: { user: text, code: text, key: text },
    result: object<DataForChangeForgottenPassword>,
  },
  getDataForLogin: {
    send: 'GET /auth/data-for-login',
    query: { deviceId: text, pinPrincipal: text },
    extraQuery: true,
    result: object<DataForLogin>,
    has: ['principalTypes'],
  },
  login: {
    send: 'POST /auth/session',
    query: {
      cookie: boolean,
      timeoutInSeconds: integer,
      deviceConfirmationId: text,
      userAgentId: text,
      deviceId: text,
      hmac: text,
      identityProviderRequestId: text,
      fcmDeviceToken: text,
      mobileAppVersion: text,
    },
    result: object<LoginResult>,
    has: ['sessionToken'],
  },
  logout: { send: 'DELETE /auth/session' },
  newOtp: {
    send: 'POST /auth/otp',
    query: { otpChannel: text, medium: required(SendMediumEnum), mobilePhones: [text] },
    result: [text],
  },
  setSessionProperties: {
    send: 'PUT /auth/session',
    body: { sessionPropertiesEdit: object<{ source: SessionSourceEnum }> },
  },
});
