import { FingerprintType } from '@/client/model/access/FingerprintType';
import { Icon } from '@/client/model/Icon';
import { createProviderButton } from '@/client/ui/identityProviders';
import { LoggedUser } from '@/client/ui/LoggedUser';
import { AuthenticationHandler } from '@/client/utils/access/AuthenticationHandler';
import { isLoginAnswerMissing } from '@/client/utils/access/loginAnswer';
import { FingerprintHelper } from '@/client/utils/biometrics/FingerprintHelper';
import { getPasswordTypeName } from '@/client/utils/compatibility/passwords';
import { getBody } from '@/client/utils/errorQueries';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { shell } from '@/client/utils/shell';
import { Configuration } from '@/client/utils/store/Configuration';
import { Turn } from '@/client/utils/Turn';
import { message } from '@/client/utils/text/TranslationHelper';
import { ActionButton, type ActionButtonOptions } from '@/client/widgets/buttons/ActionButton';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import { AuthenticationField } from '@/client/widgets/confirmation/AuthenticationField';
import { PinPadField } from '@/client/widgets/confirmation/inputs/PinPadField';
import { AbstractWidget, type Content } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';
import { createBlock, type Optional } from '@/client/widgets/core/parts';
import { whileShown } from '@/client/widgets/core/whileShown';
import { FormPanel } from '@/client/widgets/forms/FormPanel';
import { ForbiddenErrorCode, UnauthorizedErrorCode } from '@/rest/model/enums';
import { ResponseHttpStatus } from '@/rest/model/errors/ResponseHttpStatus';
import { isBlank } from '@/utils/MobileUtils';
import { Login, type LoginAction } from './Login';
import { canLogInWithPin, getDataForLogin, getLoginPasswordInput } from './loginData';
import { PrincipalArea } from './PrincipalArea';
import { SwitchUserPopup } from './SwitchUserPopup';

type Mode = Exclude<LoginAction, 'PROVIDER'>;

/** How long the form is shown before the phone's fingerprint dialog covers it, in ms. */
const QUICK_LOGIN_DELAY = 500;

/** The principal type that is sent to the server when the user logs in with a device PIN. */
const PIN_PRINCIPAL_TYPE = '#';

export interface LoginFormOptions {
  /** Contents before and after the links that switch between password, PIN and fingerprint. */
  readonly leading?: readonly Optional<Content>[];
  readonly trailing?: readonly Optional<Content>[];
  /** The fingerprint dialog opens only after a tap, even if the user's settings open it at once on the login page. */
  readonly waitsForTap?: boolean;
  /** Called when the form shows another user or another way of logging in. */
  readonly onChange?: () => void;
}

export function createLink(options: ActionButtonOptions): ActionButton {
  const link = new ActionButton(options);
  link.setNoIconStyle();
  link.addStyleName('linkButton');
  return link;
}

const mayNameBeWrong = (error: unknown) =>
  getBody(error, ResponseHttpStatus.UNAUTHORIZED)?.code === UnauthorizedErrorCode.LOGIN ||
  getBody(error, ResponseHttpStatus.FORBIDDEN)?.code === ForbiddenErrorCode.INACCESSIBLE_PRINCIPAL;

const hasBiometricLogin = () => FingerprintHelper.isPasswordStored(FingerprintType.LOGIN);

/** The one place where a user logs in: by password, PIN, finger, trusted device or identity provider. */
export class LoginForm extends AbstractWidget {
  private readonly login = new Login(() => this.showStartMode());
  readonly device = this.login.device;
  private readonly principal = new PrincipalArea({
    onEnter: () => this.credential.focus(),
    onChange: () => {
      if (hasBiometricLogin() && this.mode !== 'FINGERPRINT') this.showMode('FINGERPRINT');
    },
    onSwitch: () => new SwitchUserPopup((userId) => void this.switchUser(userId)).setVisible(true),
  });
  private readonly credential: AuthenticationField = new AuthenticationField(null, {
    placeholder: getPasswordTypeName(getLoginPasswordInput()),
    loginName: null,
    onEnter: () => this.submit(),
    onComplete: () => this.submit(),
  });
  readonly formPanel = new FormPanel(this.principal, this.credential);
  private readonly loginButton = new ActionButton({ onTap: () => this.submit() });
  private readonly providers = this.createProviders();
  private readonly passwordLink = createLink({
    text: message('UI.usePassword', getPasswordTypeName(getLoginPasswordInput()) ?? ''),
    id: 'usePassword',
    onTap: () => this.chooseMode('PASSWORD'),
  });
  private readonly pinLink = createLink({ key: 'UI.usePin', onTap: () => this.chooseMode('PIN') });
  private readonly biometricLink = createLink({
    icon: FingerprintHelper.getIcon(Icon.FINGERPRINT),
    text: FingerprintHelper.getText('USE'),
    id: 'useFingerprint',
    onTap: () => this.chooseMode('FINGERPRINT'),
  });
  private readonly trailing: HTMLElement;
  private readonly turn = new Turn();
  private mode: Mode = 'PASSWORD';
  private quickLoginTimer = 0;
  private isBusy = false;

  constructor(private readonly options: LoginFormOptions = {}) {
    super();
    this.formPanel.addFormStyle('login');
    this.loginButton.setNoIconStyle();
    this.trailing = createBlock('loginTrailing', ...(options.trailing ?? []));
    const actions = new ActionPanel(this.loginButton);
    actions.add(this.providers);
    actions.add(createBlock('loginLeading', ...(options.leading ?? [])));
    actions.add(
      createBlock('loginLinks', this.passwordLink, this.pinLink, this.biometricLink, this.trailing),
    );
    this.initWidget(element('div'));
    this.element.append(this.formPanel.element, actions.element);
    this.showCurrentUser();
    whileShown(this.element, () => {
      if (isLoginAnswerMissing()) void this.learnOfDevice();
      return () => {
        clearTimeout(this.quickLoginTimer);
        this.login.clearCredentials();
      };
    });
  }

  showTitle(text: string): void {
    this.formPanel.showTitle(text);
  }

  /** The command runs after a successful login, before the user's data are loaded. */
  setAfterLoginCommand(command: (() => void) | null): void {
    this.login.afterLoginCommand = command;
  }

  /** @param result the parameter "result" of the link "identityProviderLogin" */
  handleIdentityProviderCallback(result: string | null): void {
    void this.login.handleIdentityProviderCallback(result);
  }

  showCurrentUser(): void {
    this.device.dropInactivePin();
    this.principal.showCurrentUser();
    this.showStartMode();
  }

  /** Asks the server whether the trusted device and the PIN are still valid. If this fails, `Login.send` asks again. */
  private async learnOfDevice(): Promise<void> {
    try {
      await this.device.refreshDataForLogin(false);
    } catch {
      return;
    }
    if (isBlank(this.credential.getValue())) this.showStartMode();
  }

  private createProviders(): HTMLElement {
    const buttons = (getDataForLogin().identityProviders ?? []).map((provider) =>
      createProviderButton(provider, () => this.runAlone(() => this.login.startWithProvider(provider))),
    );
    return createBlock(
      'loginProviders',
      buttons.length > 0 && element('div', 'orLabel', message('UI.or')),
      ...buttons,
    );
  }

  private showStartMode(): void {
    const { autoLoginWithTrustedDevice, deviceActivation } = Configuration.getSettings();
    if (autoLoginWithTrustedDevice && deviceActivation && Configuration.isPersonalDevice())
      this.showMode('TRUSTED_DEVICE');
    else if (hasBiometricLogin()) this.showMode('FINGERPRINT');
    else this.showMode(canLogInWithPin() ? 'PIN' : 'PASSWORD');
  }

  private chooseMode(mode: Mode): void {
    this.stopWaitingForFinger();
    this.showMode(mode);
  }

  /** No tap gets through the phone's fingerprint dialog. So if one comes, the phone may never answer. */
  private stopWaitingForFinger(): void {
    if (this.turn.isRunning) this.isBusy = false;
    this.turn.renew();
  }

  private showMode(mode: Mode): void {
    this.mode = mode;
    const input = getLoginPasswordInput();
    this.principal.setNameNeeded(mode === 'PASSWORD' || mode === 'FINGERPRINT');
    this.credential.setPasswordInput(
      mode === 'PIN' ? PinPadField.createPinInput(input.pinInput?.maxLength ?? 0) : input,
    );
    this.credential.setVisible(mode === 'PASSWORD' || mode === 'PIN');
    this.labelLoginButton();
    this.showOtherWays(mode !== 'TRUSTED_DEVICE');
    this.scheduleQuickLogin();
    this.options.onChange?.();
  }

  private showOtherWays(isShown: boolean): void {
    const { mode } = this;
    this.passwordLink.setVisible(isShown && mode !== 'PASSWORD');
    this.pinLink.setVisible(isShown && mode !== 'PIN' && canLogInWithPin());
    this.biometricLink.setVisible(isShown && mode !== 'FINGERPRINT' && hasBiometricLogin());
    this.providers.hidden = !isShown;
    this.trailing.hidden = !isShown;
  }

  private labelLoginButton(): void {
    const { loginButton, mode } = this;
    if (mode === 'FINGERPRINT') {
      loginButton.setIcon(FingerprintHelper.getIcon(Icon.FINGERPRINT));
      loginButton.setText(FingerprintHelper.getText('LOGIN'), 'loginWithFingerprint');
    } else if (mode === 'TRUSTED_DEVICE') {
      loginButton.setIconAndText(Icon.TRUSTED, 'LOGIN.loginWithTrustedDevice');
    } else {
      loginButton.removeIcon();
      loginButton.setTextKey('LOGIN.login');
    }
  }

  private scheduleQuickLogin(): void {
    clearTimeout(this.quickLoginTimer);
    const isQuick = Configuration.getSettings().quickLogin && !this.options.waitsForTap;
    if (this.mode !== 'FINGERPRINT' || !isQuick || LoggedUser.loggedOut) return;
    this.quickLoginTimer = window.setTimeout(() => {
      const isInFront = this.element.offsetParent !== null && !shell().popups.isShowing();
      if (isInFront && !shell().navigation.switching) this.submit();
    }, QUICK_LOGIN_DELAY);
  }

  private submit(): void {
    ScriptBridge.hideKeyboard();
    this.runAlone(() => this.startLogin(this.mode));
  }

  /** Ignores taps while the action of an earlier tap is in progress. */
  private runAlone(action: () => Promise<void>): void {
    if (this.isBusy) return;
    this.isBusy = true;
    void action().finally(() => {
      this.isBusy = false;
    });
  }

  private async startLogin(action: Mode): Promise<void> {
    clearTimeout(this.quickLoginTimer);
    AuthenticationHandler.reset();
    shell().notices.hideNotice();
    if (action === 'TRUSTED_DEVICE') return this.sendDeviceLogin();
    const typed = this.credential.getValue();
    if (!isBlank(typed) || !hasBiometricLogin()) return this.validateAndSend(action, typed);
    const kept = await this.turn.wait(this.retrievePassword());
    if (kept) return this.validateAndSend('FINGERPRINT', kept);
    if (kept === null) this.showMode('PASSWORD');
    else this.showStartMode();
    // The user has just closed the fingerprint dialog: the timer must not open it again.
    clearTimeout(this.quickLoginTimer);
  }

  private async sendDeviceLogin(): Promise<void> {
    try {
      await this.login.send('TRUSTED_DEVICE', null);
    } catch (error) {
      this.showOtherWays(true);
      throw error;
    }
  }

  /**
   * The stored password isn't put into the field, whose eye button would reveal it. Null if the phone can't check the
   * finger or face now; undefined if the user has cancelled the check, or the password was removed.
   */
  private async retrievePassword(): Promise<string | null | undefined> {
    let password: string | null | undefined;
    const receive = (released: string | null) => {
      password = released;
    };
    await FingerprintHelper.retrievePassword(FingerprintType.LOGIN, getLoginPasswordInput(), receive, () =>
      this.showStartMode(),
    );
    return password;
  }

  private async validateAndSend(action: Mode, password: string | null): Promise<void> {
    const pin = {
      principal: Configuration.getSettings().pinResult?.principal ?? '',
      principalType: PIN_PRINCIPAL_TYPE,
    };
    const named = action === 'PIN' ? pin : this.principal.getValue();
    if (!named || password === null || isBlank(password)) {
      shell().notices.showError(message('LOGIN.fieldsEmpty'));
      return;
    }
    try {
      await this.login.send(action, { ...named, password });
    } catch (error) {
      // A PIN pad that is still full would take no new digits.
      if (action === 'PIN') this.credential.clear();
      else if (mayNameBeWrong(error)) this.principal.letNameBeCorrected();
      throw error;
    }
  }

  private async switchUser(userId: string | null): Promise<void> {
    this.stopWaitingForFinger();
    shell().notices.hideNotice();
    // It may show a password of the former user.
    if (userId !== Configuration.getCurrentUserId()) shell().notices.hideLasting();
    Configuration.setCurrentUser(userId);
    this.showCurrentUser();
    clearTimeout(this.quickLoginTimer);
    await this.device.refreshDataForLogin();
    this.showStartMode();
  }
}
