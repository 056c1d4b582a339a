import type { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import type { TopBarButtonType } from '@/client/model/TopBarButtonType';
import { hasArrived } from '@/client/ui/hasArrived';
import { NotificationHelper } from '@/client/ui/notices/NotificationHelper';
import { MobilePermissions } from '@/client/utils/access/MobilePermissions';
import { Actor } from '@/client/utils/store/Actor';
import { Configuration, Property } from '@/client/utils/store/Configuration';
import { isOlderThan } from '@/rest/isOlderThan';

interface Situation {
  readonly anchor: MobilePageAnchor | null;
  readonly kind: Actor['kind'];
  /** The server demands something before the user can go on, such as a new password in place of an expired one. */
  readonly isRestricted: boolean;
}

type Rule = (situation: Situation) => boolean;

const isOneOf = (anchor: MobilePageAnchor | null, ...anchors: MobilePageAnchor[]) =>
  anchor !== null && anchors.includes(anchor);

const hasOwnNews: Rule = ({ anchor, kind, isRestricted }) =>
  kind === 'member' && anchor !== 'LOAD_GENERAL_DATA' && !isRestricted;

const RULES: Readonly<Record<TopBarButtonType, Rule>> = {
  BACK: ({ anchor, isRestricted }) =>
    anchor !== null &&
    (!isRestricted || anchor === 'CONFIRM_OPERATION') &&
    !isOneOf(anchor, 'INFORMATION', 'GUEST_CONFIGURATION', 'LOGIN', 'HOME', 'LOAD_GENERAL_DATA'),
  HOME: ({ anchor, kind, isRestricted }) =>
    kind !== 'guest' && !isRestricted && !isOneOf(anchor, 'HOME', 'LOAD_GENERAL_DATA', 'INFORMATION'),
  LOGOUT: ({ kind }) => kind !== 'guest',
  CONFIGURATION: ({ anchor, kind }) =>
    anchor === 'HOME' ||
    (kind === 'guest' &&
      isOneOf(anchor, 'LOGIN', 'INFORMATION', 'LOAD_GENERAL_DATA') &&
      Configuration.getProperty(Property.HOST_URL) === null),
  LOGIN: ({ anchor }) => anchor === 'GUEST_CONFIGURATION' && Configuration.getAppUrl() !== null,
  SHOPPING_CART: ({ anchor, kind }) =>
    anchor === 'HOME' &&
    kind !== 'till' &&
    NotificationHelper.shoppingCartCount > 0 &&
    MobilePermissions.hasPermission('purchases'),
  NOTIFICATIONS: (situation) =>
    hasOwnNews(situation) && Configuration.getAuth()?.permissions?.notifications?.enable === true,
  MESSAGES: (situation) => {
    const messages = Configuration.getAuth()?.permissions?.messages;
    return hasOwnNews(situation) && (messages?.my?.view === true || messages?.system?.view === true);
  },
  SCAN_QR: ({ anchor }) => anchor === 'LOGIN' && Configuration.isCameraSupported() && mayConfirmOrPay(),
};

/** Whether a guest can use a scanned code, for a confirmation or a payment. */
function mayConfirmOrPay(): boolean {
  return (
    Configuration.getSettings().deviceActivation !== null ||
    isOlderThan(11, 0) ||
    Configuration.getGuestData()?.allowQuickPayment === true
  );
}

/** Whether the top bar shows this button on a page. Offline, only buttons that work without the server are shown. */
export function isButtonVisible(
  anchor: MobilePageAnchor | null,
  type: TopBarButtonType,
  online: boolean,
): boolean {
  const { kind } = Actor.current;
  const isRestricted =
    isOneOf(anchor, 'CHANGE_EXPIRED_PASSWORD', 'PENDING_AGREEMENTS') ||
    (anchor === 'CONFIRM_OPERATION' && kind !== 'guest' && !hasArrived()) ||
    (anchor === 'TRUSTED_DEVICE_ACTIVATION' &&
      kind === 'member' &&
      Configuration.isTrustedDeviceActivationRequired());
  const worksOffline =
    // If the data of a session can't be loaded, logging out is the user's only way out.
    (type === 'LOGOUT' && (kind === 'till' || anchor === 'LOAD_GENERAL_DATA')) ||
    (kind === 'guest' && (type === 'CONFIGURATION' || type === 'LOGIN')) ||
    type === 'BACK';
  return (online || worksOffline) && RULES[type]({ anchor, kind, isRestricted });
}
