import { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import { getLayout } from '@/client/ui/MainLayout';
import { NotificationHelper } from '@/client/ui/notices/NotificationHelper';
import { TesmarMobile } from '@/client/ui/TesmarMobile';
import { keepFollowedLink } from '@/client/utils/followedLink';
import {
  type EventSourceHandlerRegistration,
  PushNotifications,
} from '@/client/utils/push/PushNotifications';
import { shell } from '@/client/utils/shell';
import { Actor } from '@/client/utils/store/Actor';
import { message } from '@/client/utils/text/TranslationHelper';
import { LogoutPopup } from '@/client/widgets/popups/LogoutPopup';
import { getSessionToken } from '@/rest/authentication';
import { PushNotificationEventKind } from '@/rest/model/enums';
import { JsonHelper, type JsonObject } from '@/rest/model/json/JsonHelper';
import { pause } from '@/utils/pause';

const HANDLERS: readonly (readonly [PushNotificationEventKind, (data: JsonObject) => void])[] = [
  [
    PushNotificationEventKind.NEW_NOTIFICATION,
    (data) => setCount(data, 'newNotifications', NotificationHelper.setNotificationCount),
  ],
  [
    PushNotificationEventKind.NEW_MESSAGE,
    (data) => setCount(data, 'newMessages', NotificationHelper.setMessageCount),
  ],
  [PushNotificationEventKind.PERMISSIONS_CHANGED, () => askBetweenPages(offerReload)],
  [
    PushNotificationEventKind.LOGGED_OUT,
    () => {
      // Otherwise, the server would tell the same again while the question waits.
      PushNotifications.close();
      askBetweenPages(endSession, true);
    },
  ],
];

/** How long to wait before looking again whether the user can be asked, in ms. */
const LOOK_PAUSE = 250;

let registrations: readonly EventSourceHandlerRegistration[] = [];

/** Listens for events that concern the logged user, until the session ends. */
export function listenToServer(): void {
  for (const registration of registrations) registration.removeHandler();
  registrations = [
    ...HANDLERS.map(([kind, handler]) => PushNotifications.addHandler(kind, handler)),
    // A code on screen lets the channel open anew again and again: that mustn't keep a session that was left alive.
    PushNotifications.addCatchUpHandler(({ isRoutine }) => isRoutine || TesmarMobile.refreshCounters()),
  ];
}

function setCount(data: JsonObject, member: string, set: (count: number) => void): void {
  const count = JsonHelper.getInteger(data, member);
  if (count !== null) set(count);
}

/**
 * While a page is opening, the question waits: the new page would close it.
 * @param outlastsPopups also waits while a popup is open; otherwise, the user is spared the question then
 */
function askBetweenPages(ask: () => void, outlastsPopups = false): void {
  getLayout().sending.afterwards(async () => {
    const { navigation, popups } = shell();
    // Meanwhile, the same member may have logged in again.
    const session = getSessionToken();
    while (navigation.switching || (outlastsPopups && popups.isShowing())) await pause(LOOK_PAUSE);
    if (session === getSessionToken() && !popups.isShowing()) ask();
  });
}

function offerReload(): void {
  shell().notices.confirm(message('CONFIGURATION.permissionsChanged'), () =>
    shell().navigation.open(MobilePageAnchor.LOAD_GENERAL_DATA),
  );
}

function endSession(): void {
  keepFollowedLink(Actor.current.userId);
  new LogoutPopup(true).setVisible(true);
}
