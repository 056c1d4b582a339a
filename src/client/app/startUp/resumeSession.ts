import { AppCompatibility } from '@/client/model/AppCompatibility';
import { LoggedUser } from '@/client/ui/LoggedUser';
import { getDeviceProof } from '@/client/utils/access/deviceProof';
import { endSession } from '@/client/utils/access/endSession';
import { isDeviceLoginAccepted, isDeviceTrusted, isPinActive } from '@/client/utils/access/loginAnswer';
import { Configuration } from '@/client/utils/store/Configuration';
import { ApiClient } from '@/rest/ApiClient';
import { AuthApi } from '@/rest/api/access/AuthApi';

/** Ends the sessions that this device has left open: it was closed without a logout, or the logout was lost. */
export function endFormerSessions(): void {
  for (const token of Configuration.getEndingSessions()) void endSession(token);
}

/** Logs the user of a trusted device in automatically, if the user has chosen this. Returns whether it succeeded. */
export async function resumeTrustedDevice(compatibility: Promise<AppCompatibility>): Promise<boolean> {
  const isTrusted = isDeviceTrusted();
  if (isTrusted === null) return false;
  if (!isTrusted || !isDeviceLoginAccepted()) {
    Configuration.setLoginWithTrustedDeviceMode(false);
    Configuration.setAutoLoginWithTrustedDevice(false);
    return false;
  }
  if (!Configuration.getSettings().loginWithTrustedDeviceMode || !Configuration.isPersonalDevice())
    return false;
  if (isPinActive() === false) Configuration.setPinResult(null);
  try {
    if ((await compatibility) === AppCompatibility.FULL && (await logIn())) return true;
  } catch {
    // The user can still log in on the login page.
  }
  Configuration.setLoginWithTrustedDeviceMode(false);
  return false;
}

async function logIn(): Promise<boolean> {
  const proof = getDeviceProof();
  if (!proof) return false;
  ApiClient.clearAuthentication();
  const fcmDeviceToken = Configuration.getFcmDeviceToken();
  const result = await AuthApi.login({
    fcmDeviceToken,
    mobileAppVersion: Configuration.getVersion(),
    ...proof,
  });
  LoggedUser.initFromLogin(result, fcmDeviceToken);
  return true;
}
