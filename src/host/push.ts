import { doHandleOpenURL } from './deepLinks';
import { debug, log } from './logging';
import { state } from './state';

interface PushMessage {
  readonly customUrl?: string;
  readonly userId?: string;
}

type Receiver = (message: PushMessage) => void;

const shell = window as unknown as {
  readonly cordova?: {
    readonly plugins?: {
      readonly firebase?: {
        readonly messaging?: {
          onBackgroundMessage(receive: Receiver): void;
          onMessage(receive: Receiver): void;
          clearNotifications(done: () => void): void;
          setBadge(count: number, done: () => void): void;
        };
      };
    };
  };
};

/** A tapped message opens its page. One that arrives in the open application shows nothing: that has a channel. */
export function setupFirebase(): void {
  const messaging = shell.cordova?.plugins?.firebase?.messaging;
  if (state.options?.firebaseEnabled !== true || !state.isMobile || !messaging) return;
  messaging.onBackgroundMessage((message) => {
    debug(`New background FCM message: ${JSON.stringify(message)}`);
    if (message.customUrl) doHandleOpenURL(message.customUrl, message.userId);
  });
  messaging.onMessage((message) => debug(`New foreground FCM message: ${JSON.stringify(message)}`));
}

/** Takes the system's list of messages and the number on the application's icon away. */
export function clearPushMessages(): void {
  const messaging = shell.cordova?.plugins?.firebase?.messaging;
  messaging?.clearNotifications(() => log('Cleared system notifications'));
  messaging?.setBadge(0, () => log('Cleared icon badge'));
}
