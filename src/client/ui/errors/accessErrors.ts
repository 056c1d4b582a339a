import { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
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
  RoleEnum,
  UnauthorizedErrorCode,
  UserStatusEnum,
} from '@/rest/model/enums';
import { ContextAction } from '@/rest/model/errors/ContextAction';
import type { ErrorBody } from '@/rest/model/errors/ErrorBody';
import { JsonHelper } from '@/rest/model/json/JsonHelper';
import { getLayout } from '../MainLayout';
import { byCode, follow, readCode, showError } from './rules';

const POS_ACCESS_KEYS: Readonly<Partial<Record<UnauthorizedErrorCode, PlainKey>>> = {
  [UnauthorizedErrorCode.INVALID_ACCESS_CLIENT]: 'GENERAL.error.invalidPos',
  [UnauthorizedErrorCode.BLOCKED_ACCESS_CLIENT]: 'GENERAL.error.blockedPos',
  [UnauthorizedErrorCode.UNAUTHORIZED_ADDRESS]: 'GENERAL.error.unauthorizedAddress',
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
  [PasswordStatusEnum.TEMPORARILY_BLOCKED]: ['LOGIN.error.invalidTemporarilyBlocked', 'stays'],
  [PasswordStatusEnum.INDEFINITELY_BLOCKED]: ['LOGIN.error.invalidIndefinitelyBlocked', 'stays'],
  [PasswordStatusEnum.EXPIRED]: ['LOGIN.error.expiredPassword', 'dropped'],
  [PasswordStatusEnum.DISABLED]: ['LOGIN.error.disabledPassword', 'dropped'],
  [PasswordStatusEnum.RESET]: ['LOGIN.error.resetPassword', 'dropped'],
  [PasswordStatusEnum.ACTIVE]: ['LOGIN.error.invalidCredentials', 'dropped'],
  [PasswordStatusEnum.NEVER_CREATED]: ['LOGIN.error.invalidCredentials', 'dropped'],
  [PasswordStatusEnum.PENDING]: ['LOGIN.error.invalidCredentials', 'dropped'],
};

const USER_STATUS: Readonly<Record<UserStatusEnum, readonly [PlainKey, SecretFate]>> = {
  [UserStatusEnum.BLOCKED]: ['LOGIN.error.invalidUser.BLOCKED', 'stays'],
  [UserStatusEnum.DISABLED]: ['LOGIN.error.invalidUser.DISABLED', 'stays'],
  [UserStatusEnum.PENDING]: ['LOGIN.error.invalidUser.PENDING', 'stays'],
  [UserStatusEnum.ACTIVE]: ['LOGIN.error.invalidCredentials', 'stays'],
  [UserStatusEnum.PURGED]: ['LOGIN.error.invalidCredentials', 'stays'],
  [UserStatusEnum.REMOVED]: ['LOGIN.error.invalidCredentials', 'stays'],
};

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
  if (Actor.current.kind === 'member') {
    tellReason();
    getLayout().sending.afterwards(shell().logout);
  } else if (!isStartingAnew()) {
    shell().navigation.open(MobilePageAnchor.LOAD_GENERAL_DATA);
  }
}

function isStartingAnew(): boolean {
  const pending = getLayout().pageSwitch.getPendingPage();
  const anchor = pending ? pending.anchor : shell().navigation.getCurrentAnchor();
  return anchor === MobilePageAnchor.LOAD_GENERAL_DATA;
}

/**
 * When a session ends, all requests in flight fail with the same error. True if the first of these errors has already
 * opened the start-up page, so that the others can be ignored.
 */
export function isLateLogout(): boolean {
  return Actor.current.kind !== 'member' && isStartingAnew();
}

const posOr = (key: PlainKey) => () =>
  showError<PlainKey>(Configuration.isPosMode() ? 'GENERAL.error.invalidPos' : key);

export const handleUnauthorizedRestError = byCode(UnauthorizedErrorCode, {
  [UnauthorizedErrorCode.BLOCKED_ACCESS_CLIENT]: (body) => showPosAccessError(body, false),
  [UnauthorizedErrorCode.INVALID_ACCESS_CLIENT]: (body) => showPosAccessError(body, false),
  [UnauthorizedErrorCode.LOGGED_OUT]: () => {
    endSession(() => {
      Configuration.sessionExpiredNotice = true;
      keepFollowedLink(Actor.current.userId);
    });
    if (Configuration.getSettings().loginWithTrustedDeviceMode) {
      Configuration.setLoginWithTrustedDeviceMode(false);
    }
    return true;
  },
  [UnauthorizedErrorCode.LOGIN]: handleLoginError,
  [UnauthorizedErrorCode.REMOTE_ADDRESS_BLOCKED]: 'LOGIN.error.remoteAddressBlocked',
  [UnauthorizedErrorCode.UNAUTHORIZED_ADDRESS]: posOr('GENERAL.error.unauthorizedAddress'),
  [UnauthorizedErrorCode.UNAUTHORIZED_URL]: 'GENERAL.error.unauthorizedURL',
  [UnauthorizedErrorCode.INVALID_CHANNEL_USAGE]: 'GENERAL.error.invalidChannelUsage',
  [UnauthorizedErrorCode.INVALID_NETWORK]: posOr('GENERAL.error.invalidNetwork'),
  [UnauthorizedErrorCode.MISSING_AUTHORIZATION]: 'GENERAL.error.missingAuthorization',
  [UnauthorizedErrorCode.INVALID_ACCESS_TOKEN]: null,
});

function getPermissionKey(context: ContextAction | null): PlainKey {
  if (context === ContextAction.READ_CARD) return 'CONFIGURATION.error.cardInitializedNoPermission';
  return context === ContextAction.CANCEL_NFC_TOKEN && Actor.current.role === RoleEnum.BROKER
    ? 'CONFIGURATION.error.cardCannotBeFormatted'
    : 'GENERAL.error.permissionDenied';
}

export function refuseCredential(): true {
  showError('CONFIGURATION.error.invalidCredentials');
  AuthenticationHandler.clearInput();
  AuthenticationHandler.dropRejectedBiometricSecret();
  return true;
}

export const handleForbiddenRestError = byCode(ForbiddenErrorCode, {
  [ForbiddenErrorCode.EXPIRED_PASSWORD]: () => {
    showError('LOGIN.error.expiredPassword');
    AuthenticationHandler.dropRejectedBiometricSecret();
    return true;
  },
  [ForbiddenErrorCode.INVALID_PASSWORD]: refuseCredential,
  [ForbiddenErrorCode.DEVICE_PIN_REMOVED]: () => {
    endSession(() => {
      Configuration.pinInactiveNotice = Actor.current.userId;
      Configuration.setPinResult(null);
    });
    return true;
  },
  [ForbiddenErrorCode.PERMISSION_DENIED]: (_, context) => showError<PlainKey>(getPermissionKey(context)),
  [ForbiddenErrorCode.INVALID_DEVICE_ACTIVATION_CODE]: (body) =>
    showError<PlainKey>(
      body.maxDeviceActivationReached
        ? 'DEVICES.error.deviceActivationCodeMaxReached'
        : 'DEVICES.error.deviceActivationCodeInvalid',
    ),
  [ForbiddenErrorCode.INVALID_DEVICE_CONFIRMATION]: (body, context) =>
    follow(
      InvalidDeviceConfirmationEnumTranslationHandler.getKey(
        body.invalidDeviceConfirmation,
      ) as PlainKey | null,
      body,
      context,
    ),
  [ForbiddenErrorCode.ILLEGAL_ACTION]: 'GENERAL.error.illegalAction',
  [ForbiddenErrorCode.INACCESSIBLE_CHANNEL]: 'GENERAL.error.channelInaccessible',
  [ForbiddenErrorCode.INACCESSIBLE_PRINCIPAL]: 'GENERAL.error.inaccessiblePrincipal',
  [ForbiddenErrorCode.INDEFINITELY_BLOCKED]: 'GENERAL.error.disabledPassword',
  [ForbiddenErrorCode.TEMPORARILY_BLOCKED]: 'GENERAL.error.blockedPassword',
  [ForbiddenErrorCode.OPERATOR_WITH_PENDING_AGREEMENTS]: 'GENERAL.error.operatorWithPendingAgreements',
  [ForbiddenErrorCode.RESET_PASSWORD]: 'LOGIN.error.resetPassword',
  [ForbiddenErrorCode.PENDING_AGREEMENTS]: 'GENERAL.error.pendingAgreements',
  [ForbiddenErrorCode.BLOCKED_BY_TOTP]: null,
  [ForbiddenErrorCode.DISABLED_PASSWORD]: 'GENERAL.error.disabledPassword',
  [ForbiddenErrorCode.INACCESSIBLE_GROUP]: 'GENERAL.error.permissionDenied',
  [ForbiddenErrorCode.INACCESSIBLE_NETWORK]: null,
  [ForbiddenErrorCode.INVALID_TOTP]: null,
  [ForbiddenErrorCode.LOGIN_CONFIRMATION]: null,
  [ForbiddenErrorCode.OTP_INVALIDATED]: 'PHONES.verify.error.maxAttemptsReached',
});
