import { host } from '@/host/HostLibrary';
import { ApiCallback, ProgressApiCallback } from '@/rest/ApiCallback';
import { FirebaseApi } from '@/rest/api/FirebaseApi';
import { Configuration } from './Configuration';

class TokenCallback extends ApiCallback {
  override onSuccess(): void {}
}

/** The address under which the server's push messages reach this phone. */
export const PushMessaging = {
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
