import { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import { Session } from '@/client/model/Session';
import { TopBarButtonType } from '@/client/model/TopBarButtonType';
import { hasArrived } from '@/client/ui/hasArrived';
import { NotificationHelper } from '@/client/ui/notices/NotificationHelper';
import { MobilePermissions } from '@/client/utils/access/MobilePermissions';
import { Configuration, Property } from '@/client/utils/store/Configuration';
import { isOlderThan } from '@/rest/isOlderThan';
import { MobileAppOperationEnum } from '@/rest/model/enums';

interface Situation {
  readonly anchor: MobilePageAnchor | null;
  readonly isLogged: boolean;
  readonly isPos: boolean;
  readonly isGuest: boolean;
  /** The server demands something before the user can go on, such as a new password in place of an expired one. */
  readonly isRestricted: boolean;
}

type Rule = (situation: Situation) => boolean;

const isOneOf = (anchor: MobilePageAnchor | null, ...anchors: MobilePageAnchor[]) =>
  anchor !== null && anchors.includes(anchor);

const hasOwnNews: Rule = ({ anchor, isLogged, isRestricted }) =>
  isLogged && anchor !== MobilePageAnchor.LOAD_GENERAL_DATA && !isRestricted;

const RULES: Readonly<Record<TopBarButtonType, Rule>> = {
  BACK: ({ anchor, isRestricted }) =>
    anchor !== null &&
    (!isRestricted || anchor === MobilePageAnchor.CONFIRM_OPERATION) &&
    !isOneOf(anchor, 'INFORMATION', 'GUEST_CONFIGURATION', 'LOGIN', 'HOME', 'LOAD_GENERAL_DATA'),
  HOME: ({ anchor, isGuest, isRestricted }) =>
    !isGuest && !isRestricted && !isOneOf(anchor, 'HOME', 'LOAD_GENERAL_DATA', 'INFORMATION'),
  LOGOUT: ({ isGuest }) => !isGuest,
  CONFIGURATION: ({ anchor, isGuest }) =>
    anchor === MobilePageAnchor.HOME ||
    (isGuest &&
      isOneOf(anchor, 'LOGIN', 'INFORMATION', 'LOAD_GENERAL_DATA') &&
      Configuration.getProperty(Property.HOST_URL) === null),
  LOGIN: ({ anchor }) =>
    anchor === MobilePageAnchor.GUEST_CONFIGURATION && Configuration.getAppUrl() !== null,
  SHOPPING_CART: ({ anchor, isPos }) =>
    anchor === MobilePageAnchor.HOME &&
    !isPos &&
    NotificationHelper.shoppingCartCount > 0 &&
    MobilePermissions.hasPermission(MobileAppOperationEnum.PURCHASES),
  NOTIFICATIONS: (situation) =>
    hasOwnNews(situation) && Session.data?.permissions?.notifications?.enable === true,
  MESSAGES: (situation) => {
    const messages = Session.data?.permissions?.messages;
    return hasOwnNews(situation) && (messages?.my?.view === true || messages?.system?.view === true);
  },
  SCAN_QR: ({ anchor }) =>
    anchor === MobilePageAnchor.LOGIN && Configuration.isCameraSupported() && mayConfirmOrPay(),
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
  const isLogged = Session.data !== null;
  const isPos = Configuration.isPosMode();
  const isGuest = !isLogged && !isPos;
  const isRestricted =
    isOneOf(anchor, 'CHANGE_EXPIRED_PASSWORD', 'PENDING_AGREEMENTS') ||
    (anchor === MobilePageAnchor.CONFIRM_OPERATION && !isGuest && !hasArrived()) ||
    (anchor === MobilePageAnchor.TRUSTED_DEVICE_ACTIVATION &&
      isLogged &&
      Configuration.isTrustedDeviceActivationRequired());
  const worksOffline =
    // If the data of a session can't be loaded, logging out is the user's only way out.
    (type === TopBarButtonType.LOGOUT && (isPos || anchor === MobilePageAnchor.LOAD_GENERAL_DATA)) ||
    (isGuest && (type === TopBarButtonType.CONFIGURATION || type === TopBarButtonType.LOGIN)) ||
    type === TopBarButtonType.BACK;
  return (online || worksOffline) && RULES[type]({ anchor, isLogged, isPos, isGuest, isRestricted });
}
