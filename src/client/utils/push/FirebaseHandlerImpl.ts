import { Session } from '@/client/model/Session';
import { Configuration } from '@/client/utils/store/Configuration';
import { host } from '@/host/HostLibrary';
import { ApiCallback, ProgressApiCallback } from '@/rest/ApiCallback';
import { FirebaseApi } from '@/rest/api/messaging/FirebaseApi';
import { restHooks } from '@/rest/restHooks';

class TokenCallback extends ApiCallback {
  override onSuccess(): void {}

  override onFailure(error: unknown): void {
    restHooks.handleSideError(error);
  }
}

/** One change is told at a time: only its outcome says which token the next one replaces. */
let isUpdating = false;

class UpdateCallback extends TokenCallback {
  constructor(private readonly change: { readonly newToken: string; readonly oldToken: string }) {
    super();
  }

  override onSuccess(): void {
    updateToken(this.change.newToken);
  }

  /** The server still knows the former token: stored again, it makes the next start tell the change once more. */
  override onFailure(error: unknown): void {
    const { newToken, oldToken } = this.change;
    if (Configuration.getFcmDeviceToken() === newToken) Configuration.setFcmDeviceToken(oldToken);
    updateToken(oldToken);
    super.onFailure(error);
  }
}

/** The address under which the server's push messages reach this phone. */
export const FirebaseHandlerImpl = {
  /** Runs before anybody logs in: the login takes the address along. */
  initialize(): void {
    if (Configuration.isPushMessagingEnabled()) host.requestPushToken(keepToken);
  },

  /** The server sends the logged user's messages here. */
  assignToken(): void {
    const token = Configuration.getFcmDeviceToken();
    if (token && Configuration.isPushMessagingEnabled()) {
      FirebaseApi.assignFcmToken({ body: token }, new TokenCallback());
    }
  },

  /** The server sends these users' messages here no more. Goes on also when it doesn't answer. */
  removeToken(users: readonly string[], done: () => void): void {
    const token = Configuration.getFcmDeviceToken();
    if (!token || users.length === 0 || !Configuration.isPushMessagingEnabled()) {
      done();
      return;
    }
    const callback = new ProgressApiCallback(done, { onFailure: done });
    FirebaseApi.deleteFcmToken({ removeFcmTokenParams: { token, users } }, callback);
  },

  /** Takes the shown messages and the number on the application's icon away. */
  clearNotifications(): void {
    if (Configuration.isPushMessagingEnabled()) host.clearPushMessages();
  },
};

/** The server writes to the old address until it hears of the new one. */
function keepToken(token: string): void {
  const oldToken = Configuration.getFcmDeviceToken();
  if (token === oldToken) return;
  Configuration.setFcmDeviceToken(token);
  if (oldToken) {
    if (!isUpdating) updateToken(oldToken);
  } else if (Session.data) {
    FirebaseHandlerImpl.assignToken();
  }
}

/** Tells the server the stored token, unless that is the one it knows. */
function updateToken(oldToken: string): void {
  const newToken = Configuration.getFcmDeviceToken();
  if (!newToken || newToken === oldToken) {
    isUpdating = false;
    return;
  }
  isUpdating = true;
  const change = { newToken, oldToken };
  FirebaseApi.updateFcmTokens({ updateFcmTokenParams: change }, new UpdateCallback(change));
}
