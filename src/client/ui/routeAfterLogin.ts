import type { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import { Parameters } from '@/client/model/Parameters';
import { takeCardStart } from '@/client/utils/device/takeCardStart';
import { shell } from '@/client/utils/shell';
import { Actor } from '@/client/utils/store/Actor';
import { Configuration } from '@/client/utils/store/Configuration';
import { message } from '@/client/utils/text/TranslationHelper';
import { getLayout } from './MainLayout';

/**
 * Opens the first page after the server's data are loaded. For a user this is a page that the server demands, the offer
 * to set up a PIN or to trust this device, or the home page; for a guest, the welcome or the login page.
 * @param toHome skips the offers
 */
export function routeAfterLogin(toHome: boolean): void {
  const { navigation } = shell();
  if (Actor.current.kind !== 'guest') {
    const parameters = Parameters.of({ wizard: true });
    navigation.open(findDemandedPage() ?? findOfferedPage(toHome) ?? 'HOME', parameters);
  } else {
    navigation.open(getGuestPage());
  }
  getLayout().mainPanel.notificationPanel.showPending();
}

export function getGuestPage(): MobilePageAnchor {
  const isWelcome = Configuration.getGuestData()?.welcomePage && !Configuration.hasStoredUsers();
  return isWelcome ? 'WELCOME' : 'LOGIN';
}

/** The page for pending agreements or an expired password, if any. Null also if this device must be activated first. */
function findDemandedPage(): MobilePageAnchor | null {
  const auth = Configuration.getDataForUser()?.auth;
  if (Configuration.isTrustedDeviceActivationRequired()) return null;
  if (auth?.pendingAgreements) {
    takeCardStart();
    return 'PENDING_AGREEMENTS';
  }
  if (!auth?.expiredPassword) return null;
  if (Actor.current.kind === 'member') return 'CHANGE_EXPIRED_PASSWORD';
  shell().notices.deferToNextPage().showError(message('LOGIN.error.expiredPassword.POS'));
  return 'INFORMATION';
}

function findOfferedPage(toHome: boolean): MobilePageAnchor | null {
  if (toHome) return null;
  const mayHavePin =
    !Configuration.isPosMode() &&
    Configuration.getSettings().pinResult === null &&
    Configuration.getAuth()?.pinInput !== undefined &&
    !Configuration.isTrustedDeviceActivationRequired();
  if (mayHavePin && Configuration.getPinPrompt() > 0) return 'PIN_CONFIGURATION';
  return Configuration.shouldOfferTrustedDeviceActivation() ? 'TRUSTED_DEVICE_ACTIVATION' : null;
}
