import { doHandleOpenURL } from './links/deepLinks';
import { debug, log } from './logging';
import { isIos } from './platform';
import { state } from './state';
import { getLocalStorage } from './storage';

interface PushMessage {
  readonly customUrl?: string;
  readonly userId?: string;
  readonly 'google.message_id'?: string;
}

type Receiver = (message: PushMessage) => void;

/** How long the messaging service may need for the first token after the permission was given, in ms. */
const TOKEN_DELAY = 3000;

/** The storage key for the ids of the last messages whose links were opened. */
const FOLLOWED = 'followedPushMessages';
const MAX_FOLLOWED = 20;

const shell = window as unknown as {
  readonly cordova?: {
    readonly plugins?: {
      readonly firebase?: {
        readonly messaging?: {
          onBackgroundMessage(receive: Receiver): void;
          onMessage(receive: Receiver): void;
          clearNotifications(): Promise<unknown>;
          setBadge(count: number): Promise<unknown>;
          /** Fails when the user refuses. */
          requestPermission(options: object): Promise<unknown>;
          getToken(): Promise<string>;
          /** On iOS the listener is called for the first change only. */
          onTokenRefresh(act: () => void): void;
        };
      };
    };
  };
};

/**
 * Opens the link of a push message that the user tapped. Messages that arrive while the application is open are
 * ignored, since the server also sends their events to the open application.
 */
export function setupFirebase(): void {
  const messaging = shell.cordova?.plugins?.firebase?.messaging;
  if (state.options?.firebaseEnabled !== true || !state.isMobile || !messaging) return;
  messaging.onBackgroundMessage((message) => {
    debug(`New background FCM message: ${JSON.stringify(message)}`);
    if (message.customUrl && isNew(message)) doHandleOpenURL(message.customUrl, message.userId);
  });
  messaging.onMessage((message) => debug(`New foreground FCM message: ${JSON.stringify(message)}`));
}

/**
 * Whether the message's link hasn't been opened yet. If the user opens the application by a message, and Android later
 * ends and restarts the application, Android delivers the same message again.
 */
function isNew({ 'google.message_id': id }: PushMessage): boolean {
  if (!id) return true;
  const followed = getLocalStorage().getItem(FOLLOWED)?.split(' ') ?? [];
  if (followed.includes(id)) return false;
  getLocalStorage().setItem(FOLLOWED, [id, ...followed].slice(0, MAX_FOLLOWED).join(' '));
  return true;
}

let followsToken = false;

/** Logs how a call to the messaging service ended. The user isn't told of errors, as push messages aren't essential. */
function logOutcome(outcome: Promise<unknown>, success: string, failure: string): void {
  outcome.then(
    () => log(success),
    (error) => log(`${failure}: ${error}`),
  );
}

/**
 * Asks for the permission to show push messages.
 * @param receive called with the token that the server needs to reach this phone, and again after each change of it
 */
export function requestPushToken(receive: (token: string) => void): void {
  const messaging = shell.cordova?.plugins?.firebase?.messaging;
  if (!messaging) return;
  const getToken = (action: string) =>
    messaging
      .getToken()
      .then(receive, (error) =>
        log(
          `Error ${action} token. Can't get FCM device token.\nPlease ensure you are using the correct ${isIos() ? 'GoogleService-Info.plist' : 'google-services.json'} and 'Google Play Services' is installed.\nCause: ${error}`,
        ),
      );
  const followToken = () =>
    messaging.onTokenRefresh(() => {
      followToken();
      getToken('refreshing the');
    });
  if (!followsToken) followToken();
  followsToken = true;
  logOutcome(
    messaging.requestPermission({}),
    'Firebase Cloud Messaging (push notifications) permissions granted!',
    'No push notifications',
  );
  setTimeout(() => getToken('retrieving the current'), TOKEN_DELAY);
}

/** Removes the application's messages from the system's list, and the number from its icon. */
export function clearPushMessages(): void {
  const messaging = shell.cordova?.plugins?.firebase?.messaging;
  if (!messaging) return;
  logOutcome(messaging.clearNotifications(), 'Cleared system notifications', 'Notifications not cleared');
  logOutcome(messaging.setBadge(0), 'Cleared icon badge', 'Icon badge not cleared');
}
