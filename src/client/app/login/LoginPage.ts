/*
 * Hosts the login form and connects it with what reaches the app from outside, such as an
 * activation key or an identity provider's result. Both can come through handleUrl or as
 * parameters that onShown takes. The form reports each change of mode through onChange, which runs
 * updateLinks, so the buttons around it follow the remembered user. After an activation, the page
 * may store the new user and has the form show it.
 */
import { Icon } from '@/client/model/Icon';
import type { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import { Parameters } from '@/client/model/Parameters';
import { TopBarButtonType } from '@/client/model/TopBarButtonType';
import type { CustomLayout } from '@/client/ui/CustomLayout';
import { LoggedUser } from '@/client/ui/LoggedUser';
import { handleCustomUrl } from '@/client/ui/links/handleCustomUrl';
import { Page } from '@/client/ui/Page';
import { FingerprintHelper } from '@/client/utils/biometrics/FingerprintHelper';
import { getKnownMediums } from '@/client/utils/compatibility/passwords';
import { DeviceHelper } from '@/client/utils/device/DeviceHelper';
import { nullIfNotFound } from '@/client/utils/errorQueries';
import { Configuration } from '@/client/utils/store/Configuration';
import type { PlainKey } from '@/client/utils/text/KeyArguments';
import { message } from '@/client/utils/text/TranslationHelper';
import { ActionButton } from '@/client/widgets/buttons/ActionButton';
import { TopBarButton } from '@/client/widgets/buttons/TopBarButton';
import { createBlock } from '@/client/widgets/core/parts';
import { ValidationApi } from '@/rest/api/access/ValidationApi';
import { UserRegistrationStatusEnum } from '@/rest/model/enums';
import { LoadMode } from '@/rest/restHooks';
import { isBlank } from '@/utils/MobileUtils';
import { isConfirmationCode } from '@/utils/scannedCode';
import { getActivationMessage, rememberRegisteredUser } from '../registration/registeredUser';
import { createServerContent } from './createServerContent';
import { createLink, LoginForm } from './LoginForm';
import { getDataForLogin } from './loginData';
import { canRegister, startRegistration } from './startRegistration';

/** The login form between the administration's header and footer, with links to other pages for guests. */
export class LoginPage extends Page {
  protected override readonly floatsNotices = true;
  /**
   * scanButton and registerLink must stay above form. LoginForm's constructor already shows a
   * start mode and so calls onChange, which means that updateLinks uses both buttons while this
   * page is still being constructed. Fields are initialised from top to bottom.
   */
  private readonly scanButton = createTopButton(Icon.QR, 'LOGIN.scanQr', () => this.scan());
  private readonly registerLink = createLink({ key: 'LOGIN.register', onTap: startRegistration });
  private readonly form = new LoginForm({
    leading: [
      Configuration.hasAccessClient() &&
        new ActionButton({ key: 'LOGIN.launchPos', isSecondary: true, onTap: () => this.launchPos() }),
    ],
    trailing: [
      getKnownMediums(getDataForLogin().forgotPasswordMediums).length > 0 &&
        createLink({
          icon: Icon.LOCKED,
          key: 'LOGIN.forgotPassword',
          onTap: () => this.navigation.open('FORGOT_PASSWORD_REQUEST'),
        }),
      canRegister() && this.registerLink,
    ],
    onChange: () => this.updateLinks(),
  });

  protected override readonly title = () => '';

  override getLoadMode(): LoadMode {
    return LoadMode.FULL;
  }

  override getCustomLayout(): CustomLayout {
    return {
      containerStyles: ['loginPage'],
      backgroundImage: Configuration.loginImageUrl,
      topBarStyles: ['transparent'],
    };
  }

  protected override readonly onBack = DeviceHelper.exitApp;

  override onShown(): void {
    this.layout.topPanel.hideAll(message('LOGIN.login'));
    // If a notice is already visible, the flags that showNotices reads keep their values, so its
    // own notice can still appear when the page is shown again.
    if (!this.notificationHandler.isNoticeVisible()) this.showNotices();
    // A link that arrived on another page opens this page, with the link's "key" or "result" as a parameter.
    const { parameters } = this;
    const [key, result] = ['key', 'result'].map((name) => parameters.getString(name));
    // Both parameters are used up here. If they stayed, showing the page again would process the
    // same key or result a second time.
    parameters.removeAll('key', 'result');
    void this.validateRegistration(key ?? null);
    if (result) this.form.handleIdentityProviderCallback(result);
    else this.layout.sending.afterwards(handleCustomUrl);
  }

  /**
   * Returns the action without running it, or null for a command that this page doesn't handle.
   */
  override handleUrl(command: string, parameters: Parameters): (() => void) | null {
    if (command === 'validateRegistration')
      return () => this.validateRegistration(parameters.getString('key'));
    if (command !== 'identityProviderLogin') return null;
    return () => this.form.handleIdentityProviderCallback(parameters.getString('result'));
  }

  protected override onLeave(): void {
    // While loggedOut is true, the form doesn't open the fingerprint dialog by itself. Leaving the
    // page ends this, so quick login can work on the next visit.
    LoggedUser.loggedOut = false;
  }

  protected override createWidget(): HTMLElement {
    // Without guest data there is no header or footer, and allowedLocales is empty. The language
    // button needs a real choice: with one locale, 1 > 1 is false and it is left out; with two it
    // appears.
    const { header, footer, allowedLocales = [] } = Configuration.getGuestData() ?? {};
    const opener = (anchor: MobilePageAnchor) => () => this.navigation.open(anchor);
    this.form.formPanel.addFormStyle('smallSpace');
    return createBlock(
      '',
      createBlock(
        'topPanel-height',
        this.allows(TopBarButtonType.CONFIGURATION) &&
          createTopButton(Icon.CONFIGURATION, 'HOME.settings', opener('GUEST_CONFIGURATION')),
        allowedLocales.length > 1 &&
          createTopButton(Icon.MENU_WORLD, 'CONFIGURATION.changeLanguage', opener('CHANGE_LANGUAGE')),
        this.scanButton,
      ),
      createServerContent('customHeader', header),
      this.form,
      createServerContent('customFooter', footer),
    );
  }

  private allows(button: TopBarButtonType): boolean {
    return this.layout.topPanel.isButtonVisible('LOGIN', button);
  }

  /** Shows or hides the buttons that depend on the user whom the phone remembers. */
  private updateLinks(): void {
    this.registerLink.setVisible(Configuration.getSettings().principal === null);
    this.scanButton.setVisible(this.allows(TopBarButtonType.SCAN_QR));
  }

  /** Shows one notice, and each only once: why the user has to log in, or what has changed since the last login. */
  private showNotices(): void {
    // The branches are ordered by priority, and at most one runs. If the biometric login was
    // removed and the session has expired too, only the removal is reported, and
    // sessionExpiredNotice stays true for a later call. Each flag is changed before its notice is
    // shown, so that it isn't reported again.
    const { notificationHandler: notices, form } = this;
    if (Configuration.biometricLoginRemoved) {
      Configuration.biometricLoginRemoved = false;
      notices.showWarning(FingerprintHelper.getText('LOGIN_REMOVED'));
    } else if (Configuration.sessionExpiredNotice) {
      Configuration.sessionExpiredNotice = false;
      notices.showInfo(message('LOGIN.error.sessionExpired'));
    } else if (form.device.isDeviceRevoked()) {
      notices.showWarning(message('DEVICES.warningDeviceNotActive'));
      Configuration.setDeviceActivation(null);
      this.updateLinks();
    } else if (
      !form.device.tellInactivePin() &&
      !Configuration.warnedOfInsecureUrl &&
      !Configuration.isServerSecure()
    ) {
      Configuration.warnedOfInsecureUrl = true;
      notices.showWarning(message('LOGIN.warningInsecureUrl'));
    }
  }

  private launchPos(): void {
    // Somebody may have logged in just now, while the phone still offers to store their password.
    LoggedUser.endSession();
    this.navigation.open('LOAD_GENERAL_DATA', { pos: true });
  }

  private scan(): void {
    // The scanned text is passed on as url in both cases. A confirmation code opens
    // CONFIRM_OPERATION, and any other text is treated as a payment.
    DeviceHelper.scanQrCode((text) => {
      const parameters = Parameters.of({ url: text });
      parameters.isFromOutside = true;
      this.navigation.open(isConfirmationCode(text) ? 'CONFIRM_OPERATION' : 'QUICK_PAYMENT', parameters);
    });
  }

  /**
   * A null or blank key ends this at once, as when onShown finds no such parameter. Otherwise a
   * not-found answer is reported as a used key, and an account that isn't active yet is reported
   * but not remembered. Only an active one can reach the form.
   */
  private async validateRegistration(key: string | null): Promise<void> {
    if (key === null || isBlank(key)) return;
    const options = { checkAt: null };
    const sent = this.write(ValidationApi.validateUserRegistration, { key }, options);
    const result = await sent.catch(nullIfNotFound);
    if (!result) {
      this.notificationHandler.showInfo(message('USERS.activationKeyUsed'));
      return;
    }
    if (result.status !== UserRegistrationStatusEnum.ACTIVE) {
      this.notificationHandler.showInfo(message('USERS.activeByAdmin'));
      return;
    }
    // The key comes from a link, which anybody can send. So the account that the key activates must not replace a user
    // whom the phone remembers.
    if (!Configuration.hasStoredUsers()) {
      rememberRegisteredUser(result);
      // This must follow rememberRegisteredUser, because the form reads the current user from what
      // is stored. It also triggers onChange, which updates the register link.
      this.form.showCurrentUser();
    }
    this.notificationHandler.showInfo(getActivationMessage(result));
  }
}

function createTopButton(icon: Icon, label: PlainKey, onTap: () => void): TopBarButton {
  const button = new TopBarButton({ icon, label: message(label), hasSeparator: false });
  button.addDependentStyle('loginPage');
  button.addTapHandler(onTap);
  return button;
}
