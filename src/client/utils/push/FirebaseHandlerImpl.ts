import { isRefusal } from '@/client/utils/decideOutcome';
import { isLogout } from '@/client/utils/errorQueries';
import { Actor } from '@/client/utils/store/Actor';
import { Configuration } from '@/client/utils/store/Configuration';
import { host } from '@/host/HostLibrary';
import { FirebaseApi } from '@/rest/api/messaging/FirebaseApi';
import { restHooks } from '@/rest/restHooks';

/** Only one change of the push token is sent at a time: its outcome decides which token the next change replaces. */
let isUpdating = false;

/** Manages the token under which the server's push messages reach this phone. */
export const FirebaseHandlerImpl = {
  /** Must run before the login, which sends the token along. */
  initialize(): void {
    if (Configuration.isPushMessagingEnabled()) host.requestPushToken(keepToken);
    void FirebaseHandlerImpl.silence();
  },

  /** Makes the server send the logged-in user's messages to this phone. */
  assignToken(): void {
    const token = Configuration.getFcmDeviceToken();
    if (token && Configuration.isPushMessagingEnabled()) {
      FirebaseApi.assignFcmToken({ body: token }).catch(report);
    }
  },

  /** Makes the server stop sending these users' messages to this phone. Also resolves if the request fails. */
  async removeToken(users: readonly string[]): Promise<void> {
    if (!Configuration.isPushMessagingEnabled() || !Configuration.getFcmDeviceToken()) return;
    Configuration.addUnwantedUsers(users);
    const request = FirebaseHandlerImpl.silence();
    restHooks.showLoading(null, request);
    await request;
    restHooks.hideLoading(request);
  },

  /** Repeats what `removeToken` has asked of the server, until it has responded. */
  async silence(): Promise<void> {
    const token = Configuration.getFcmDeviceToken();
    const users = Configuration.getUnwantedUsers();
    if (!token || users.length === 0 || !Configuration.isPushMessagingEnabled()) return;
    const request = FirebaseApi.deleteFcmToken({ removeFcmTokenParams: { token, users } });
    if (await request.then(() => true, isRefusal)) Configuration.dropUnwantedUsers(users);
    const { kind, userId } = Actor.current;
    // They have logged in here again, maybe before this request reached the server.
    if (kind === 'member' && users.includes(userId ?? '')) FirebaseHandlerImpl.assignToken();
  },

  /** Removes the shown messages, and the number on the application's icon. */
  clearNotifications(): void {
    if (Configuration.isPushMessagingEnabled()) host.clearPushMessages();
  },
};

/** An ended session isn't reported: the user, who hasn't asked for anything here, may have typed something to keep. */
function report(error: unknown): void {
  if (!isLogout(error)) restHooks.handleSideError(error);
}

/** Stores a new token and sends it to the server. A first token that comes before the login is sent by the login. */
function keepToken(token: string): void {
  const oldToken = Configuration.getFcmDeviceToken();
  if (token === oldToken) return;
  Configuration.setFcmDeviceToken(token);
  if (oldToken) {
    if (!isUpdating) updateToken(oldToken);
  } else if (Actor.current.kind === 'member') {
    FirebaseHandlerImpl.assignToken();
  }
}

/** Sends the stored token to the server, unless it is the one that the server has already. */
function updateToken(oldToken: string): void {
  const newToken = Configuration.getFcmDeviceToken();
  if (!newToken || newToken === oldToken) {
    isUpdating = false;
    return;
  }
  isUpdating = true;
  FirebaseApi.updateFcmTokens({ updateFcmTokenParams: { newToken, oldToken } }).then(
    () => updateToken(newToken),
    (error: unknown) => {
      // The server still has the old token, so the old one is stored again. The next start of the application then finds
      // that the phone's token differs, and sends it.
      if (Configuration.getFcmDeviceToken() === newToken) Configuration.setFcmDeviceToken(oldToken);
      updateToken(oldToken);
      report(error);
    },
  );
}
