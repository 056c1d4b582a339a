/*
 * Shows one of several states, chosen anew each time the content is built from the `url`
 * parameter: scanning, an untrusted phone, a login, leaving the till, or the approval itself. A
 * scanned or linked text is stored in that parameter and the layout reloaded, which runs
 * `createWidget` again. Whatever needs the page on display, such as a notice or the start of the
 * approval, is put in `start` while building and run by `onShown`. The page can also be the first
 * that the application opens, so it then sets up language and theme itself and closes to
 * `LOAD_GENERAL_DATA` instead of going back.
 */
import { Icon } from '@/client/model/Icon';
import type { Parameters } from '@/client/model/Parameters';
import { hasArrived } from '@/client/ui/hasArrived';
import { Page } from '@/client/ui/Page';
import { signOnDevice } from '@/client/utils/access/deviceProof';
import { DeviceHelper } from '@/client/utils/device/DeviceHelper';
import { PushNotifications } from '@/client/utils/push/PushNotifications';
import { Actor } from '@/client/utils/store/Actor';
import { Configuration } from '@/client/utils/store/Configuration';
import { ThemeHelper } from '@/client/utils/ThemeHelper';
import { message, setupLanguage } from '@/client/utils/text/TranslationHelper';
import { ActionButton } from '@/client/widgets/buttons/ActionButton';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { IconMessage } from '@/client/widgets/display/IconMessage';
import { column, pageHint } from '@/client/widgets/forms/column';
import { DetailsBox } from '@/client/widgets/forms/DetailsBox';
import { FormPanel } from '@/client/widgets/forms/FormPanel';
import { DeviceActivationModeEnum } from '@/rest/model/enums';
import { isBlank } from '@/utils/MobileUtils';
import {
  approveAfterLogin,
  type ConfirmationCode,
  leaveTillFor,
  readConfirmationCode,
  takeApproval,
} from './confirmationCode';
import { LoginForm } from './LoginForm';
import { OperationApproval } from './OperationApproval';

/** Lets the user approve or reject, on this trusted phone, an operation that was started elsewhere. */
export class ConfirmOperationPage extends Page {
  protected override readonly title = 'DEVICES.confirmOperationHeading';
  protected override readonly floatsNotices = () => this.hint;
  /**
   * Set once in `init`. It decides both whether the look must be set up and where the close button
   * leads.
   */
  private isOverAnotherPage = false;
  private hint: FormPanel | null = null;
  private loginForm: LoginForm | null = null;
  /** What the page's content does once it is shown, such as show a notice. */
  private start: (() => void) | null = null;

  override init(): void {
    // No current anchor, or this page's own, means that there is no other page to return to.
    const current = this.navigation.getCurrentAnchor();
    this.isOverAnotherPage = current !== null && current !== this.anchor;
  }

  override onShown(): void {
    this.start?.();
    // Cleared so that showing the same content again doesn't repeat a notice or start the approval
    // twice.
    this.start = null;
  }

  /**
   * Returns the action instead of running it. The answer of an identity provider goes to the login
   * form and is dropped if none is shown; any other command is taken to carry a code to confirm.
   */
  override handleUrl(command: string, parameters: Parameters): () => void {
    return command === 'identityProviderLogin'
      ? () => this.loginForm?.handleIdentityProviderCallback(parameters.getString('result'))
      : () => this.showText(parameters.getString('url'));
  }

  protected override onLeave(): void {
    // The check is made on leaving, so a user who has logged in on this page keeps the push
    // notifications open.
    if (Actor.current.kind === 'guest') PushNotifications.close();
  }

  protected override async createWidget(): Promise<Content> {
    const scanned = this.parameters.getString('url') ?? '';
    const isApproved = takeApproval(scanned);
    const code = readConfirmationCode(scanned);
    // Awaited before any state is built, because the states fetch their texts while they are being
    // created.
    if (!this.isOverAnotherPage) await this.wait(applyLook(code?.language ?? ''));
    // A reload builds new content on the same page object, so the hint and form of the former
    // state must not stay in use.
    this.hint = null;
    this.loginForm = null;
    // An empty text is the normal way in to scanning; only a text that was given but couldn't be
    // read brings up the error.
    if (!code) return this.createScanState(!isBlank(scanned));
    // Signing comes before the login check, so a phone that can't sign is turned away without
    // first asking the user to log in.
    const signature = signOnDevice(code.text);
    if (!signature) return this.createUntrustedState();
    if (isLoginRequired())
      return Configuration.isPosMode() ? this.createTillState(code) : this.createLoginState(code);
    const approval = new OperationApproval(this, code.id, signature, this.createCloseButton());
    this.start = () => approval.start(isApproved);
    return column(approval.outcome, createDetails(code), approval.actions);
  }

  private createScanState(wasUnreadable: boolean): Content {
    this.hint = new FormPanel(new IconMessage(Icon.QR, message('DEVICES.scanQrToConfirmOperation')));
    this.start = () => {
      if (!wasUnreadable) return;
      this.notificationHandler.showError(message('DEVICES.error.deviceConfirmation.INVALID_CONFIRMATION'));
    };
    // Hides the notice about an earlier code first, so that it doesn't stay up during the next
    // scan.
    const onTap = () => {
      this.notificationHandler.hideNotice();
      DeviceHelper.scanQrCode((text) => this.showText(text));
    };
    return column(this.hint, new ActionPanel({ key: 'DEVICES.scanQr', onTap }, this.createCloseButton(true)));
  }

  private createUntrustedState(): Content {
    this.start = () => this.notificationHandler.showWarning(message('DEVICES.error.deviceNotTrusted'));
    // Activation is offered only to a member, once `hasArrived()` holds and the mode isn't
    // disabled. Otherwise the panel has just the close button.
    const mode = Configuration.getDeviceActivationMode(Configuration.getDataForUser());
    const mayActivate =
      Actor.current.kind === 'member' && hasArrived() && mode !== DeviceActivationModeEnum.DISABLED;
    const onTap = () => this.navigation.open('TRUSTED_DEVICE_ACTIVATION');
    return column(
      new ActionPanel(
        this.createCloseButton(),
        mayActivate && { key: 'DEVICES.activateTrusted', isSecondary: true, onTap },
      ),
    );
  }

  private createLoginState(code: ConfirmationCode): Content {
    // Logging in approves the operation, so face recognition must not start without a tap.
    this.loginForm = new LoginForm({ waitsForTap: true });
    this.loginForm.showTitle(message('DEVICES.loginToApprove'));
    this.loginForm.setAfterLoginCommand(() => approveAfterLogin(code));
    return column(createDetails(code), this.loginForm);
  }

  /** Nobody can log in at a till, whose requests are sent in its own name: the user has to leave it first. */
  private createTillState(code: ConfirmationCode): Content {
    return column(
      pageHint(message('DEVICES.loginToApprove')),
      createDetails(code),
      new ActionPanel({ key: 'LOGIN.login', onTap: () => leaveTillFor(code) }, this.createCloseButton(true)),
    );
  }

  private showText(text: string | null): void {
    // The parameter has to be set before the reload, since `createWidget` reads the text back from
    // it.
    this.parameters.set('url', text);
    this.layout.reload();
  }

  private createCloseButton(isSecondary = false): ActionButton {
    const onTap = () =>
      this.isOverAnotherPage ? this.navigation.back() : this.navigation.replace('LOAD_GENERAL_DATA');
    return new ActionButton({ key: 'DEVICES.close', isSecondary, onTap });
  }
}

/** At a till, too: whoever holds it may not approve what its owner is asked for. */
function isLoginRequired(): boolean {
  // Guests may go on without a login if the server sends no approval data at all, or sends
  // `allowGuest` as true. If the data are there but `allowGuest` is false or missing, a login is
  // required.
  const approval = Configuration.getGuestData()?.dataForDeviceConfirmationApproval;
  return Actor.current.kind !== 'member' && approval !== undefined && approval.allowGuest !== true;
}

function createDetails({ operation, details }: ConfirmationCode): DetailsBox {
  const box = new DetailsBox({ title: message('DEVICES.operationDetails') }).addFormStyle('mediumSpace');
  box.labelStyle = 'fieldContainerLabel-dark';
  return box.addRows([message('DEVICES.operation'), operation], ...details);
}

/**
 * Sets the language and the theme, because a link can start the application on this page, before the server's data have
 * set them.
 */
async function applyLook(language: string): Promise<void> {
  if (!isBlank(language)) {
    // Wraps the callback in a promise, so that the theme and the page's content wait until the
    // language is ready.
    await new Promise<void>((resolve) => setupLanguage(language, Configuration.getTranslations(), resolve));
  }
  const theme = Configuration.getGuestData()?.theme;
  if (theme) await ThemeHelper.applyTheme(theme);
}
