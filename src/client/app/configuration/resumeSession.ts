/*
 * Holds the steps that deal with the server and an earlier login when the application starts:
 * checking compatibility, ending a session that was left open, and logging in with a trusted
 * device. They share their state through `Configuration`. The trusted login takes the
 * compatibility check as a promise, so both can be under way at once, but it sends nothing before
 * the check has given full compatibility.
 */
import { AppCompatibility } from '@/client/model/AppCompatibility';
import { LoggedUser } from '@/client/ui/LoggedUser';
import { CompatibilityRequest } from '@/client/utils/compatibility/CompatibilityRequest';
import { DeviceHelper } from '@/client/utils/device/DeviceHelper';
import { Configuration } from '@/client/utils/store/Configuration';
import { SilentApiCallback } from '@/rest/ApiCallback';
import { ApiClient } from '@/rest/ApiClient';
import { AuthApi } from '@/rest/api/AuthApi';
import { ask } from '@/rest/ask';
import type { DataForLogin } from '@/rest/model/common/MobileData';
import { PrincipalTypeKind } from '@/rest/model/enums';

/** Whether this version works with the server. The login form finds the answer in the store. */
export async function checkCompatibility(): Promise<AppCompatibility> {
  const server = Configuration.getRootUrl();
  const level = await new Promise<AppCompatibility>((resolve) => CompatibilityRequest.send(resolve));
  // The server may have been changed while the request was under way. The level is then still
  // returned, but not stored for the new server.
  if (Configuration.getRootUrl() === server) Configuration.compatibility = level;
  return level;
}

/** An earlier run left its session open: the server ends it. */
export function endFormerSession(): void {
  const { lastSessionToken } = Configuration.getSettings();
  if (lastSessionToken === null) return;
  // The logout needs the old token, so it is set just for this call and cleared right after it.
  // Nobody waits for the answer, and the stored token is forgotten even if the server can't be
  // reached.
  ApiClient.setSessionToken(lastSessionToken);
  AuthApi.logout({}, new SilentApiCallback());
  ApiClient.clearAuthentication();
  Configuration.setLastSessionToken(null);
}

/** Logs the user of a trusted device in without a question, if that is what he chose. Answers whether it did. */
export async function resumeTrustedDevice(compatibility: Promise<AppCompatibility>): Promise<boolean> {
  const login = Configuration.getGuestData()?.dataForLogin;
  // If the server doesn't offer this login, both settings are switched off, not only skipped for
  // this run.
  if (!isPossible(login)) {
    Configuration.setLoginWithTrustedDeviceMode(false);
    Configuration.setAutoLoginWithTrustedDevice(false);
    return false;
  }
  if (!Configuration.getSettings().loginWithTrustedDeviceMode) return false;
  if (login?.pinActive !== true) Configuration.setPinResult(null);
  try {
    // The login is tried only after full compatibility. A lower level, a missing activation and an
    // error all end in the same fallback below.
    if ((await compatibility) === AppCompatibility.FULL && (await logIn(login))) return true;
  } catch {
    // The login page takes over.
  }
  // After a failed attempt the mode stays off, so the next run stops at the check above until
  // something switches it on again.
  Configuration.setLoginWithTrustedDeviceMode(false);
  return false;
}

function isPossible(login: DataForLogin | undefined): boolean {
  // Without login data or principal types this is undefined, hence the strict comparison with true
  // in the next line.
  const isAccepted = login?.principalTypes?.some(({ kind }) => kind === PrincipalTypeKind.TRUSTED_DEVICE);
  return isAccepted === true && login?.deviceConfirmation !== undefined;
}

async function logIn(login: DataForLogin | undefined): Promise<boolean> {
  const { deviceActivation } = Configuration.getSettings();
  if (!deviceActivation) return false;
  const { id, qrContent = '' } = login?.deviceConfirmation ?? {};
  ApiClient.clearAuthentication();
  // The device shows that it holds the activation key by sending an HMAC of the confirmation's QR
  // content. The key itself isn't part of the request.
  const result = await ask(AuthApi.login, {
    fcmDeviceToken: Configuration.getFcmDeviceToken(),
    deviceConfirmationId: id,
    deviceId: deviceActivation.device?.id,
    hmac: DeviceHelper.hmacSha256Hex(qrContent, deviceActivation.key ?? ''),
    mobileAppVersion: Configuration.getVersion(),
  });
  LoggedUser.initFromLogin(result);
  return true;
}
