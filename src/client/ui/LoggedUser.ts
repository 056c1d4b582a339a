import { HandOver } from '@/client/model/HandOver';
import { Session } from '@/client/model/Session';
import { AuthenticationHandler } from '@/client/utils/access/AuthenticationHandler';
import { endSession } from '@/client/utils/access/endSession';
import { endProviderVisits } from '@/client/utils/access/providerVisits';
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { FirebaseHandlerImpl } from '@/client/utils/push/FirebaseHandlerImpl';
import { PushNotifications } from '@/client/utils/push/PushNotifications';
import { shell } from '@/client/utils/shell';
import { Actor } from '@/client/utils/store/Actor';
import { Configuration } from '@/client/utils/store/Configuration';
import { ApiClient } from '@/rest/ApiClient';
import { clearAuthentication, getSessionToken, setBasicCredentials } from '@/rest/authentication';
import { isOlderThan } from '@/rest/isOlderThan';
import type { Auth, LoginResult } from '@/rest/model/access/Auth';
import { IdentityProviderNotLinkReasonEnum } from '@/rest/model/enums';
import type { DateTime } from '@/rest/model/json/DateTime';
import { JsonHelper } from '@/rest/model/json/JsonHelper';
import type { User } from '@/rest/model/users/User';
import { isBlank } from '@/utils/MobileUtils';
import { getLayout } from './MainLayout';

/** Replaces the data of the last session. Closes its push channel, too, so that no event reaches the next user. */
function startAnew(data: Auth | null): void {
  PushNotifications.close();
  Object.assign(Session, {
    data,
    identityProviderNotLinkReason: null,
    pinCreationToken: null,
    isLoginRecorded: false,
  });
}

/** Logs users in and out on this device. The data of the session are in `Session`. */
export const LoggedUser = {
  /** True from a logout until the user leaves the login page: meanwhile, no fingerprint login starts by itself. */
  loggedOut: false,

  // At a till, nobody is logged in: all of these are null or false, whoever owns it.
  getUser: (): User | null => Session.data?.user ?? null,
  isGlobal: (): boolean => Session.data?.global === true,
  isAdministrator: (): boolean => Actor.current.role === 'administrator',
  isBroker: (): boolean => Actor.current.role === 'broker',
  isAdministratorOrBroker: (): boolean => LoggedUser.isAdministrator() || LoggedUser.isBroker(),

  /** Compares with the logged user, the user of the point of sale, or the user whom the device remembers. */
  isCurrentUser: (id: string | null | undefined): boolean =>
    id != null && id === Configuration.getCurrentUser()?.id,

  /** The next request logs in with these credentials. */
  setCredentials(principal: string, principalType: string, password: string): void {
    startAnew(null);
    setBasicCredentials(principalType, principal, password);
  },

  /** @param sentPushToken the push token that the login request carried: the phone may have got another one since */
  initFromLogin(result: LoginResult, sentPushToken: string | null): void {
    const isPushTokenKnown = sentPushToken === Configuration.getFcmDeviceToken();
    LoggedUser.login(result, result.sessionToken ?? null, isPushTokenKnown);
    Session.identityProviderNotLinkReason = JsonHelper.getEnum(
      result,
      IdentityProviderNotLinkReasonEnum,
      'identityProviderNotLinkReason',
    );
    Session.pinCreationToken = result.pinCreationToken ?? null;
  },

  /** Takes over a session that was opened by a sign-in with an identity provider, for a new or an existing member. */
  loginAfterRegistration(
    auth: Auth,
    token: string | null,
    result: Pick<LoginResult, 'pinCreationToken'>,
  ): void {
    LoggedUser.login(auth, token, false);
    Session.pinCreationToken = result.pinCreationToken ?? null;
  },

  /** @param isPushTokenKnown the server got the push token with the login request */
  login(auth: Auth, token: string | null, isPushTokenKnown: boolean): void {
    endProviderVisits();
    startAnew(auth);
    Configuration.sessionExpiredNotice = false;
    // Set the user first: all settings that are written after this are stored for them.
    Configuration.fillRememberedUserId(auth);
    Configuration.setCurrentUser(auth.user?.id ?? null);
    Configuration.dropUnwantedUsers([auth.user?.id ?? '']);
    if (auth.principal && !isBlank(auth.principal)) {
      Configuration.setPrincipal(auth.principal, EntityHelper.getIdentifier(auth.principalType));
    }
    if (token !== null) Configuration.addEndingSession(token);
    ApiClient.setSessionToken(token);
    // In all other cases the login request has sent the push token already, or the server doesn't support it.
    if (!isOlderThan(13, 0) && (!isPushTokenKnown || Configuration.getServerVersion() === '4.13')) {
      FirebaseHandlerImpl.assignToken();
    }
  },

  /** Replaces the logged user's data, such as the permissions, by newly loaded data. */
  setSessionData(auth: Auth): void {
    Session.data = auth;
  },

  /** Stores when the session began. Later calls change nothing: only a login may change the time of the last one. */
  recordLogin(time: DateTime): void {
    if (Session.isLoginRecorded) return;
    Session.isLoginRecorded = true;
    Configuration.recordLogin(time);
  },

  /** Changes the name by which the application greets the user: the server's data still have the former one. */
  rename(former: string | null | undefined, name: string | null | undefined): void {
    if (!name || name === former) return;
    Configuration.setData({ ...Configuration.getDataForUser(), nameOfUser: name });
    const user = Configuration.getCurrentUser();
    if (user && user.display === former) Object.assign(user, { display: name });
  },

  /** Ends the session on this device, which still remembers who was logged in. */
  clearSession(): void {
    startAnew(null);
    clearAuthentication();
    HandOver.clearAll();
  },

  /** Like `clearSession`, and ends the session on the server, too. */
  endSession(): void {
    const token = getSessionToken();
    if (token !== undefined) void endSession(token);
    LoggedUser.clearSession();
  },

  logout(): void {
    const { sending } = getLayout();
    if (sending.isRunning) {
      sending.afterwards(LoggedUser.logout);
      return;
    }
    // Close the push channel first: it would report this logout to the user as an expired session.
    PushNotifications.close();
    if (Configuration.isPosMode()) {
      Configuration.setPosMode(false);
    } else {
      Configuration.setLoginWithTrustedDeviceMode(false);
      Configuration.accounts = null;
    }
    LoggedUser.endSession();
    AuthenticationHandler.setField(null);
    // Snackbars and toasts would stay when the page changes.
    shell().notices.hideSnackbar();
    shell().notices.hideToast();
    shell().notices.hideLasting(Configuration.sessionExpiredNotice);
    LoggedUser.loggedOut = true;
    shell().navigation.open('LOAD_GENERAL_DATA');
  },
};
