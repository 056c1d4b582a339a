/*
 * Turns the server's unauthorized and forbidden answers into messages, and carries out what a
 * refusal means for the session and for stored credentials. Two tables built with `byCode` pick a
 * text or a handler for each error code. Refused logins are told apart by the status of the
 * password or the user, which also decides whether the secret stored for biometric login is
 * dropped. Codes that end a session keep a notice for the login page before the logout.
 */
import { AuthenticationHandler } from '@/client/utils/access/AuthenticationHandler';
import { keepFollowedLink } from '@/client/utils/followedLink';
import { shell } from '@/client/utils/shell';
import { Actor } from '@/client/utils/store/Actor';
import { Configuration } from '@/client/utils/store/Configuration';
import { InvalidDeviceConfirmationEnumTranslationHandler } from '@/client/utils/text/enumTranslationHandlers';
import type { PlainKey } from '@/client/utils/text/KeyArguments';
import {
  ForbiddenErrorCode,
  PasswordStatusEnum,
  UnauthorizedErrorCode,
  UserStatusEnum,
} from '@/rest/model/enums';
import { ContextAction } from '@/rest/model/errors/ContextAction';
import type { ErrorBody } from '@/rest/model/errors/ErrorBody';
import { JsonHelper } from '@/rest/model/json/JsonHelper';
import { getLayout } from '../MainLayout';
import { byCode, follow, readCode, showError } from './rules';

/**
 * Codes without an entry, such as `loggedOut`, get the text for an unavailable service in
 * `showPosAccessError`.
 */
const POS_ACCESS_KEYS: Readonly<Partial<Record<UnauthorizedErrorCode, PlainKey>>> = {
  invalidAccessClient: 'GENERAL.error.invalidPos',
  blockedAccessClient: 'GENERAL.error.blockedPos',
  unauthorizedAddress: 'GENERAL.error.unauthorizedAddress',
};

/** Shows why the server refused this point of sale. */
export function showPosAccessError(body: ErrorBody | null, isDeferred: boolean): true {
  const code = readCode(body, UnauthorizedErrorCode, 'code');
  if (isDeferred) shell().notices.deferToNextPage();
  return showError<PlainKey>((code && POS_ACCESS_KEYS[code]) ?? 'GENERAL.error.serviceUnavailable');
}

type SecretFate = 'stays' | 'dropped';

/**
 * The message for each status of a refused password, and what happens to the password if the phone stores it for logins
 * by fingerprint. A blocked one stays, because it may work again. Any other is dropped, as it would always be refused.
 */
const PASSWORD_STATUS: Readonly<Record<PasswordStatusEnum, readonly [PlainKey, SecretFate]>> = {
  temporarilyBlocked: ['LOGIN.error.invalidTemporarilyBlocked', 'stays'],
  indefinitelyBlocked: ['LOGIN.error.invalidIndefinitelyBlocked', 'stays'],
  expired: ['LOGIN.error.expiredPassword', 'dropped'],
  disabled: ['LOGIN.error.disabledPassword', 'dropped'],
  reset: ['LOGIN.error.resetPassword', 'dropped'],
  active: ['LOGIN.error.invalidCredentials', 'dropped'],
  neverCreated: ['LOGIN.error.invalidCredentials', 'dropped'],
  pending: ['LOGIN.error.invalidCredentials', 'dropped'],
};

/**
 * The stored secret stays in each case, because a user's status says nothing about the password.
 * `active`, `purged` and `removed` share the text for wrong credentials, so the message doesn't
 * tell them apart.
 */
const USER_STATUS: Readonly<Record<UserStatusEnum, readonly [PlainKey, SecretFate]>> = {
  blocked: ['LOGIN.error.invalidUser.BLOCKED', 'stays'],
  disabled: ['LOGIN.error.invalidUser.DISABLED', 'stays'],
  pending: ['LOGIN.error.invalidUser.PENDING', 'stays'],
  active: ['LOGIN.error.invalidCredentials', 'stays'],
  purged: ['LOGIN.error.invalidCredentials', 'stays'],
  removed: ['LOGIN.error.invalidCredentials', 'stays'],
};

/**
 * The status of the password takes precedence over that of the user. With `temporarilyBlocked` and
 * `active`, for instance, the user reads that the password is blocked for now, and the secret
 * stays. If the body has neither status, the text is that for wrong credentials and the secret is
 * dropped.
 */
function handleLoginError(body: ErrorBody): true {
  const passwordStatus = JsonHelper.getEnum(body, PasswordStatusEnum, 'passwordStatus');
  const userStatus = JsonHelper.getEnum(body, UserStatusEnum, 'userStatus');
  const [key, secret] = (passwordStatus && PASSWORD_STATUS[passwordStatus]) ??
    (userStatus && USER_STATUS[userStatus]) ?? ['LOGIN.error.invalidCredentials', 'dropped'];
  showError<PlainKey>(key);
  AuthenticationHandler.clearInput();
  if (secret === 'dropped') AuthenticationHandler.dropRejectedBiometricSecret();
  return true;
}

/**
 * Logs the user out, after `tellReason` has stored the reason for the login page. If nobody is logged in, opens the
 * start-up page.
 */
function endSession(tellReason: () => void): void {
  // `tellReason` has to run before the logout, as its callers read the user's id from
  // `Actor.current`.
  if (Actor.current.kind === 'member') {
    tellReason();
    getLayout().sending.afterwards(shell().logout);
  } else if (!isStartingAnew()) {
    // Skipped if that page is already open or on its way: otherwise each further request that
    // fails would open it again.
    shell().navigation.open('LOAD_GENERAL_DATA');
  }
}

/**
 * A page on its way counts more than the one still shown: if the start-up page is current but
 * another one is pending, the answer is false.
 */
function isStartingAnew(): boolean {
  const pending = getLayout().pageSwitch.getPendingPage();
  const anchor = pending ? pending.anchor : shell().navigation.getCurrentAnchor();
  return anchor === 'LOAD_GENERAL_DATA';
}

/**
 * When a session ends, all requests in flight fail with the same error. True if the first of these errors has already
 * opened the start-up page, so that the others can be ignored.
 */
export function isLateLogout(): boolean {
  return Actor.current.kind !== 'member' && isStartingAnew();
}

/**
 * Returns a handler instead of a text, so that the mode is looked up when the error occurs, not
 * when the table is built.
 */
const posOr = (key: PlainKey) => () =>
  showError<PlainKey>(Configuration.isPosMode() ? 'GENERAL.error.invalidPos' : key);

export const handleUnauthorizedRestError = byCode(UnauthorizedErrorCode, {
  blockedAccessClient: (body) => showPosAccessError(body, false),
  invalidAccessClient: (body) => showPosAccessError(body, false),
  loggedOut: () => {
    // The notice and the link are kept only if a member is logged in, since `endSession` doesn't
    // call this otherwise.
    endSession(() => {
      Configuration.sessionExpiredNotice = true;
      keepFollowedLink(Actor.current.userId);
    });
    // Stands outside the callback, so the mode is also switched off if nobody is logged in.
    if (Configuration.getSettings().loginWithTrustedDeviceMode) {
      Configuration.setLoginWithTrustedDeviceMode(false);
    }
    return true;
  },
  login: handleLoginError,
  remoteAddressBlocked: 'LOGIN.error.remoteAddressBlocked',
  unauthorizedAddress: posOr('GENERAL.error.unauthorizedAddress'),
  unauthorizedUrl: 'GENERAL.error.unauthorizedURL',
  invalidChannelUsage: 'GENERAL.error.invalidChannelUsage',
  invalidNetwork: posOr('GENERAL.error.invalidNetwork'),
  missingAuthorization: 'GENERAL.error.missingAuthorization',
  invalidAccessToken: null,
});

/**
 * Reading a card has a text of its own for every role, cancelling a token only for brokers. Other
 * roles that cancel a token read the general refusal, as do users in any other context or none.
 */
function getPermissionKey(context: ContextAction | null): PlainKey {
  if (context === ContextAction.READ_CARD) return 'CONFIGURATION.error.cardInitializedNoPermission';
  return context === ContextAction.CANCEL_NFC_TOKEN && Actor.current.role === 'broker'
    ? 'CONFIGURATION.error.cardCannotBeFormatted'
    : 'GENERAL.error.permissionDenied';
}

/**
 * The stored secret goes as well as the typed input: if it stayed, the next biometric login would
 * be refused again.
 */
export function refuseCredential(): true {
  showError('CONFIGURATION.error.invalidCredentials');
  AuthenticationHandler.clearInput();
  AuthenticationHandler.dropRejectedBiometricSecret();
  return true;
}

export const handleForbiddenRestError = byCode(ForbiddenErrorCode, {
  expiredPassword: () => {
    showError('LOGIN.error.expiredPassword');
    AuthenticationHandler.dropRejectedBiometricSecret();
    return true;
  },
  invalidPassword: refuseCredential,
  // Unlike the flag for `loggedOut`, this notice holds the id of the user concerned, which is read
  // while that user is still logged in.
  devicePinRemoved: () => {
    endSession(() => {
      Configuration.pinInactiveNotice = Actor.current.userId;
      Configuration.setPinResult(null);
    });
    return true;
  },
  permissionDenied: (_, context) => showError<PlainKey>(getPermissionKey(context)),
  invalidDeviceActivationCode: (body) =>
    showError<PlainKey>(
      body.maxDeviceActivationReached
        ? 'DEVICES.error.deviceActivationCodeMaxReached'
        : 'DEVICES.error.deviceActivationCodeInvalid',
    ),
  // The key depends on the body, so it is looked up here and passed to `follow`. The cast admits
  // null, for a value that has no key.
  invalidDeviceConfirmation: (body, context) =>
    follow(
      InvalidDeviceConfirmationEnumTranslationHandler.getKey(
        body.invalidDeviceConfirmation,
      ) as PlainKey | null,
      body,
      context,
    ),
  illegalAction: 'GENERAL.error.illegalAction',
  inaccessibleChannel: 'GENERAL.error.channelInaccessible',
  inaccessiblePrincipal: 'GENERAL.error.inaccessiblePrincipal',
  indefinitelyBlocked: 'GENERAL.error.disabledPassword',
  temporarilyBlocked: 'GENERAL.error.blockedPassword',
  operatorWithPendingAgreements: 'GENERAL.error.operatorWithPendingAgreements',
  resetPassword: 'LOGIN.error.resetPassword',
  pendingAgreements: 'GENERAL.error.pendingAgreements',
  blockedByTotp: null,
  disabledPassword: 'GENERAL.error.disabledPassword',
  inaccessibleGroup: 'GENERAL.error.permissionDenied',
  inaccessibleNetwork: null,
  invalidTotp: null,
  loginConfirmation: null,
  otpInvalidated: 'PHONES.verify.error.maxAttemptsReached',
});
