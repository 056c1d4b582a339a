import { AppCompatibility } from '@/client/model/AppCompatibility';
import { FingerprintType } from '@/client/model/access/FingerprintType';
import { openProvider, takeProviderResult } from '@/client/ui/identityProviders';
import { LoggedUser } from '@/client/ui/LoggedUser';
import { withoutWayBack } from '@/client/ui/withoutWayBack';
import { getDeviceProof } from '@/client/utils/access/deviceProof';
import { isLoginAnswerMissing } from '@/client/utils/access/loginAnswer';
import { FingerprintHelper } from '@/client/utils/biometrics/FingerprintHelper';
import { checkCompatibility } from '@/client/utils/compatibility/checkCompatibility';
import { DeviceHelper } from '@/client/utils/device/DeviceHelper';
import { getBody, isLogout } from '@/client/utils/errorQueries';
import { shell } from '@/client/utils/shell';
import { Configuration } from '@/client/utils/store/Configuration';
import { Turn } from '@/client/utils/Turn';
import { message } from '@/client/utils/text/TranslationHelper';
import type { Principal } from '@/client/widgets/fields/principal/PrincipalField';
import { ApiClient } from '@/rest/ApiClient';
import { AuthApi } from '@/rest/api/access/AuthApi';
import { IdentityProvidersApi } from '@/rest/api/access/IdentityProvidersApi';
import type { IdentityProviderResult } from '@/rest/model/access/IdentityProviderResult';
import type { IdentityProvider } from '@/rest/model/common/MobileData';
import { PasswordStatusEnum, IdentityProviderCallbackStatusEnum as Status } from '@/rest/model/enums';
import { ResponseHttpStatus } from '@/rest/model/errors/ResponseHttpStatus';
import { LoadMode } from '@/rest/restHooks';
import { DeviceCredentials } from './DeviceCredentials';
import { getLoginPasswordInput } from './loginData';

export type LoginAction = 'PROVIDER' | 'PASSWORD' | 'PIN' | 'FINGERPRINT' | 'TRUSTED_DEVICE';

export interface Credentials extends Principal {
  readonly password: string;
}

/** The steps of a login, from the credentials to the session. Leaving the page abandons the login. */
export class Login {
  afterLoginCommand: (() => void) | null = null;
  private readonly turn = new Turn();
  readonly device = new DeviceCredentials();
  /** Identifies an identity provider's account that matched no user. It's linked to the user who logs in next. */
  private identityProviderRequestId: string | null = null;
  /** True while requests carry the credentials of a login that hasn't succeeded yet. */
  private isAuthenticating = false;

  /** @param onWayClosed called when the PIN or the trusted device can no longer be used to log in */
  constructor(private readonly onWayClosed: () => void) {
    if (Configuration.compatibility === null) void checkCompatibility();
  }

  /** @param credentials null for a login by the trusted device, which sends its own proof */
  async send(action: LoginAction, credentials: Credentials | null): Promise<void> {
    const level =
      Configuration.compatibility ??
      (await withoutWayBack(this.turn.wait(checkCompatibility(), LoadMode.FULL)));
    const { notices } = shell();
    if (level === AppCompatibility.NONE) {
      notices.showError(message('GENERAL.error.noTesmarCompatibility'));
      return;
    }
    if (!(await this.isWayOpen(action)) || !(await this.sendLogin(action, credentials))) return;
    if (action === 'PASSWORD' && credentials) {
      const { password } = credentials;
      const input = getLoginPasswordInput();
      await this.turn.wait(FingerprintHelper.storePassword(FingerprintType.LOGIN, input, password));
    }
    if (level === AppCompatibility.PARTIAL) {
      notices.deferToNextPage().showInfo(message('GENERAL.error.partialTesmarCompatibility'));
    } else if (notices.isNoticeVisible()) {
      // It has come up during the login: this phone is no longer trusted.
      notices.deferToNextPage();
    }
    this.leadOn();
  }

  async startWithProvider(provider: IdentityProvider): Promise<void> {
    const request = { identityProvider: provider.internalName ?? '' };
    const { url } = await this.turn.load(IdentityProvidersApi.prepareIdentityProviderLogin, request, {
      progress: true,
    });
    openProvider('login', provider, url);
  }

  async handleIdentityProviderCallback(text: string | null): Promise<void> {
    const result = takeProviderResult('login', text) ?? {};
    const { status, sessionToken, email = '', errorMessage } = result;
    const name = result.identityProvider?.name ?? '';
    const { notices } = shell();
    if ((status === Status.LOGIN_LINK || status === Status.LOGIN_EMAIL) && sessionToken) {
      await this.takeSession(sessionToken, result);
    } else if (status === Status.LOGIN_NO_MATCH || status === Status.LOGIN_NO_EMAIL) {
      this.identityProviderRequestId = result.requestId ?? null;
      notices.showWarning(
        status === Status.LOGIN_NO_MATCH
          ? message('LOGIN.error.loginNoMatch', email, name)
          : message('LOGIN.error.loginNoEmail', name),
      );
    } else {
      notices.showError(errorMessage || message('LOGIN.error.loginGeneral'));
    }
  }

  /** Removes the credentials of a login that didn't succeed, so that no later request carries them. */
  clearCredentials(): void {
    if (this.isAuthenticating) LoggedUser.clearSession();
    this.isAuthenticating = false;
  }

  /**
   * Whether the PIN or the trusted device can still be used to log in; true for any other login. Asks the server first,
   * unless it has already answered.
   */
  private async isWayOpen(action: LoginAction): Promise<boolean> {
    try {
      if (isLoginAnswerMissing()) await this.device.refreshDataForLogin();
    } catch (error) {
      // Only a login by the trusted device needs this response. Other logins are tried even if the request failed.
      if (action === 'TRUSTED_DEVICE') throw error;
    }
    const { deviceActivation, pinResult } = Configuration.getSettings();
    const isOpen = action === 'TRUSTED_DEVICE' ? deviceActivation : action !== 'PIN' || pinResult;
    if (!isOpen) this.onWayClosed();
    return Boolean(isOpen);
  }

  /** Returns false if the PIN or the trusted device can no longer be used to log in. Any other error is thrown. */
  private async sendLogin(
    action: LoginAction,
    credentials: Credentials | null,
    isFirst = true,
  ): Promise<boolean> {
    this.isAuthenticating = true;
    if (credentials) {
      LoggedUser.setCredentials(
        credentials.principal ?? '',
        credentials.principalType ?? '',
        credentials.password,
      );
    } else {
      LoggedUser.clearSession();
    }
    const query = {
      fcmDeviceToken: Configuration.getFcmDeviceToken(),
      userAgentId: DeviceHelper.getDeviceId(),
      mobileAppVersion: Configuration.getVersion(),
      identityProviderRequestId: credentials && this.identityProviderRequestId,
      ...getDeviceProof(),
    };
    try {
      const result = await this.turn.load(AuthApi.login, query, { progress: true });
      LoggedUser.initFromLogin(result, query.fcmDeviceToken);
    } catch (error) {
      this.clearCredentials();
      return this.onLoginFailure(error, action, credentials, isFirst);
    }
    this.onLoggedIn(action);
    return true;
  }

  private async onLoginFailure(
    error: unknown,
    action: LoginAction,
    credentials: Credentials | null,
    isFirst: boolean,
  ): Promise<boolean> {
    const refusal = getBody(error, ResponseHttpStatus.UNAUTHORIZED);
    const passwordStatus = refusal?.passwordStatus;
    const isProofRefused = refusal && (refusal.invalidDeviceConfirmation || !credentials);
    if (action === 'PIN' && passwordStatus && passwordStatus !== PasswordStatusEnum.ACTIVE) {
      this.device.disablePinLogin();
    } else if (isProofRefused && isFirst) {
      // The phone's proof is outdated, or somebody has removed the trust elsewhere. The new login data tell which.
      await this.device.refreshDataForLogin();
      if (credentials || getDeviceProof()) return this.sendLogin(action, credentials, false);
    } else {
      throw error;
    }
    this.onWayClosed();
    return false;
  }

  private async takeSession(token: string, result: IdentityProviderResult): Promise<void> {
    this.isAuthenticating = true;
    ApiClient.setSessionToken(token);
    try {
      const auth = await this.turn.load(AuthApi.getAuth, {}, { progress: true });
      LoggedUser.loginAfterRegistration(auth, token, result);
    } catch (error) {
      // Handle the error before the session is cleared: afterwards it would be taken for an error of a former session.
      // If the session has ended already, this would start the application anew, and the start would fail.
      if (isLogout(error)) shell().notices.showError(message('LOGIN.error.loginGeneral'));
      else shell().handleError(error);
      this.clearCredentials();
      return;
    }
    this.onLoggedIn('PROVIDER');
    this.leadOn();
  }

  private onLoggedIn(action: LoginAction): void {
    this.isAuthenticating = false;
    this.identityProviderRequestId = null;
    Configuration.setLoginWithTrustedDeviceMode(action === 'TRUSTED_DEVICE');
    this.device.deleteInactivePin();
    shell().notices.hideLasting();
  }

  private leadOn(): void {
    this.afterLoginCommand?.();
    shell().navigation.open('LOAD_GENERAL_DATA');
  }
}
