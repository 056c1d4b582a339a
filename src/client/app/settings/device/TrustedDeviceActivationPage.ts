/*
 * Leads the user through trusting this phone and stores the result. `createWidget` picks the path
 * by the activation mode: approval by another phone, or a choice of medium followed by a code,
 * unless the server activates the phone at once. `requestActivation` keeps the server's answer in
 * `sent`, which resending and approving rely on, and `activate` sends the proof. A successful
 * answer goes through `keepTrust` before the notice is shown and `goOn` leaves the page. Where the
 * user ends up depends on whether the page is part of the wizard, required, or opened by choice.
 */
import { DEVICE_CONFIRMATION_PREFIX } from '@/client/model/access/ConfirmActionType';
import { tellKept } from '@/client/ui/notices/tellKept';
import { Page } from '@/client/ui/Page';
import type { PageConfiguration, PageContent } from '@/client/ui/PageConfiguration';
import { CompatibilityHelper } from '@/client/utils/compatibility/CompatibilityHelper';
import { getKnownMediums } from '@/client/utils/compatibility/passwords';
import { isUndone } from '@/client/utils/decideOutcome';
import { DeviceHelper } from '@/client/utils/device/DeviceHelper';
import { isLogout } from '@/client/utils/errorQueries';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { Actor } from '@/client/utils/store/Actor';
import { Configuration } from '@/client/utils/store/Configuration';
import type { PlainKey } from '@/client/utils/text/KeyArguments';
import { message } from '@/client/utils/text/TranslationHelper';
import { ActionButton } from '@/client/widgets/buttons/ActionButton';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import { AuthenticationForm } from '@/client/widgets/confirmation/AuthenticationForm';
import { ownDeviceConfirmationHandler } from '@/client/widgets/confirmation/device/DeviceConfirmationHandler';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { IntegerField } from '@/client/widgets/fields/numbers/IntegerField';
import { column, pageHint } from '@/client/widgets/forms/column';
import { FormPanel } from '@/client/widgets/forms/FormPanel';
import { type DeviceActivation, DevicesApi, type SendActivationCode } from '@/rest/api/access/DevicesApi';
import type { ActivationResult, SendActivationCodeResult } from '@/rest/model/access/DeviceActivation';
import {
  DeviceActionEnum,
  DeviceActivationModeEnum,
  DeviceConfirmationTypeEnum,
  SendMediumEnum,
} from '@/rest/model/enums';
import { PageNotAvailableException } from '@/rest/model/errors/exceptions';
import { JsonHelper } from '@/rest/model/json/JsonHelper';
import { MediumStep } from './MediumStep';
import { getDeviceName, mayLogInByDevice, setAutoLogin } from './thisDevice';

/**
 * Makes this phone a trusted device: with a code, with a confirmation by another trusted phone, or without either.
 */
export class TrustedDeviceActivationPage extends Page {
  protected override readonly title = 'CONFIGURATION.trustedDeviceActivationHeading';
  protected override readonly floatsNotices = true;
  private readonly mode = Configuration.getDeviceActivationMode(Configuration.getDataForUser());
  private readonly isRequired = Configuration.isTrustedDeviceActivationRequired();
  /**
   * A required activation is never treated as part of the wizard, even if the parameter says so.
   * Thus the wizard's ways to leave the page can't be used to get past a required activation.
   */
  private readonly isWizard = this.parameters.getBoolean('wizard') && !this.isRequired;
  /** The reason why this phone can't be made a trusted device. */
  private obstacle: PlainKey | null =
    this.mode === DeviceActivationModeEnum.REQUIRED_NO_MEDIUMS
      ? 'DEVICES.error.deviceRequiredNoMediums'
      : null;
  /**
   * Stays null on the path with another phone, and when an obstacle or an immediate activation
   * leaves nothing to choose.
   */
  private mediumStep: MediumStep | null = null;
  /**
   * Set only while the form for the code is open; `onBack` uses it to tell the two steps apart.
   */
  private codeStep: HTMLElement | null = null;
  /**
   * The server's latest answer to a request for activation. Without a `device` in it, the next
   * resend or approval has to start a new request.
   */
  private sent: SendActivationCodeResult = {};

  protected override readonly onBack = () => {
    // Back first closes the form for the code. If the activation is required and no code form is
    // open, none of the branches applies and the user stays here.
    if (this.codeStep) this.showCodeStep(null);
    else if (this.isWizard) this.navigation.open('HOME');
    else if (!this.isRequired) this.navigation.back();
  };

  override onShown(): void {
    // The checks before this only record the obstacle and return an empty page, so this notice is
    // all that explains it.
    if (this.obstacle) this.notificationHandler.showError(message(this.obstacle));
  }

  protected override onLeave(): void {
    // Someone who isn't a member now has no prompt to count down, and a required activation isn't
    // prompted for by that counter.
    if (Actor.current.kind !== 'member' || this.isRequired) return;
    // The check for 0 keeps the counter from being lowered any further.
    if (Configuration.getTrustedDevicePrompt() !== 0) Configuration.decrementTrustedDevicePrompt();
    if (this.isWizard) this.tellWizardOutcome();
  }

  protected override createWidget(): Content | Promise<PageContent> {
    // A phone that already has a stored activation is refused as well, so it can't be activated
    // twice from here.
    if (this.mode === DeviceActivationModeEnum.DISABLED || Configuration.getSettings().deviceActivation) {
      throw new PageNotAvailableException('This phone cannot be activated');
    }
    return this.obstacle ? column() : this.begin();
  }

  private async begin(): Promise<PageContent> {
    // Checked before the first request, because an activation yields a secret that this phone must
    // be able to keep.
    if (!(await Configuration.canKeepSecrets())) {
      this.obstacle = 'CONFIGURATION.error.screenLockRequired';
      return column();
    }
    if (this.mode === DeviceActivationModeEnum.REQUIRED_WITH_DEVICE) return this.askOtherPhone();
    return this.askForMedium().catch((error: unknown) => {
      // In the wizard this page is optional: if it can't be loaded, the home page is opened instead.
      if (!this.isWizard || isLogout(error)) throw error;
      return this.skip();
    });
  }

  private async askForMedium(): Promise<PageContent> {
    // The answer holds either a finished activation or the data for choosing a medium. Only a
    // finished activation is handed to `keepTrust`.
    const { activationResult, dataForSendingOtp = {} } = await this.write(
      CompatibilityHelper.loadActivationData,
      { userAgentId: DeviceHelper.getDeviceId(), ...describeDevice() },
      { keepSecret: ({ activationResult }) => activationResult && keepTrust(activationResult) },
    );
    if (activationResult) {
      this.tellActivated();
      return this.skip();
    }
    // If activation is required, a page without a usable medium would be a dead end, so it becomes
    // an obstacle. If it's optional, the step is shown anyway.
    if (this.isRequired && getKnownMediums(dataForSendingOtp.mediums).length === 0) {
      this.obstacle = 'DEVICES.error.deviceRequiredNoMediums';
      return column();
    }
    const step = new MediumStep(
      dataForSendingOtp,
      { key: 'CONFIGURATION.next', onTap: () => this.askForCode(step.getChoice()) },
      this.createLeaveButton('CONFIGURATION.notNow'),
    );
    this.inputs.registerField(step.phone, 'mobilePhone');
    this.mediumStep = step;
    return column(step);
  }

  /** There is nothing to ask the user. */
  private skip(): PageConfiguration {
    // The empty widget is only a placeholder: `leadOn` moves on to wherever `goOn` decides.
    return { becomesCurrent: true, leadOn: () => this.goOn(), widget: column() };
  }

  private async askForCode(choice: SendActivationCode): Promise<void> {
    this.notificationHandler.hideNotice();
    // Awaited before the form is built: if the request fails, the step for choosing the medium
    // stays on screen.
    await this.requestActivation(choice);
    const spamHint = choice.medium === SendMediumEnum.EMAIL ? message('CONFIGURATION.checkSpamFolder') : '';
    const code = this.inputs.registerField(createCodeField(), 'code');
    const submit = () => this.activate({ code: code.getText() });
    code.setEnterCommand(() => {
      ScriptBridge.hideKeyboard();
      return submit();
    });
    const step = column(
      pageHint(message('CONFIGURATION.deviceConfirmationCodeHint', this.sent.sentTo, spamHint)),
      new FormPanel(code),
      new ActionPanel(
        { key: 'CONFIGURATION.submit', onTap: submit },
        {
          key: 'CONFIGURATION.resend',
          isSecondary: true,
          // Uses the choice with which this form was opened, so a resent code goes by the same
          // medium.
          onTap: () => this.resend(choice),
        },
        this.createLeaveButton('CONFIGURATION.cancel'),
      ).addFormStyle('smallSpace'),
    );
    step.classList.add('codeStep');
    this.showCodeStep(step);
  }

  /** Null removes the field for the code, and asks again how the code is to be sent. */
  private showCodeStep(step: HTMLElement | null): void {
    // Removes an earlier form first, so that at most one is attached. The step for the medium is
    // merely hidden, which lets the user return to it.
    this.codeStep?.remove();
    this.codeStep = step;
    if (step) this.widget?.append(step);
    this.mediumStep?.setVisible(step === null);
    this.notificationHandler.hideNotice();
    ScriptBridge.refreshScroll(true);
  }

  private async resend(sendOtpWithId: SendActivationCode): Promise<void> {
    // A known device gets its code resent under the same id. After `activate` has emptied `sent`,
    // a whole new request is made instead.
    const { device } = this.sent;
    if (device) {
      const id = device.id ?? '';
      this.sent = await this.write(DevicesApi.resendDeviceActivationCode, { id, sendOtpWithId });
    } else await this.requestActivation(sendOtpWithId);
    this.notificationHandler.showInfo(message('CONFIGURATION.resendConfirmationCode'));
  }

  private async askOtherPhone(): Promise<Content> {
    await this.requestActivation({});
    // A function rather than a constant, because `sent` can be replaced while the form is open,
    // and the approval must then refer to the new id.
    const getId = () => this.sent.device?.id ?? '';
    const deviceHandler = ownDeviceConfirmationHandler(async () => {
      // Normally the request made above is used. If a failed `activate` has emptied `sent`, a new
      // one is made here, before `getId` is called.
      if (!this.sent.device) await this.requestActivation({});
      return {
        deviceId: getId(),
        deviceAction: DeviceActionEnum.ACTIVATE,
        type: DeviceConfirmationTypeEnum.MANAGE_DEVICE,
      };
    });
    const form = new AuthenticationForm(CompatibilityHelper.getDeviceOnlyInput(), {
      deviceHandler,
      onSubmit: (approval) =>
        approval &&
        this.activate({
          deviceId: getId(),
          deviceConfirmationId: approval.slice(DEVICE_CONFIRMATION_PREFIX.length),
        }),
    });
    form.setVisible(true);
    return column(pageHint(message('CONFIGURATION.activateRequiredTrustedDevice.hint')), form);
  }

  private async requestActivation(choice: SendActivationCode): Promise<void> {
    // The device's description is spread last, so it wins over properties of the same name in the
    // choice.
    const sendActivationCodeRequest = { ...choice, ...describeDevice() };
    this.sent = await this.write(DevicesApi.sendDeviceActivationCode, { sendActivationCodeRequest });
  }

  private async activate(proof: DeviceActivation): Promise<void> {
    try {
      // `keepTrust` stores the result as part of the write. An error skips the notice and `goOn`,
      // so the user stays on the page and can try again.
      await this.write(CompatibilityHelper.activateDevice, proof, { keepSecret: keepTrust });
    } catch (error) {
      // If only the response was lost, this request is used up: the next code or approval needs a new one.
      if (!isUndone(error)) this.sent = {};
      throw error;
    }
    this.tellActivated();
    this.goOn();
  }

  /** In the wizard, `tellWizardOutcome` shows the notice instead, when the user leaves this page. */
  private tellActivated(): void {
    if (!this.isWizard) tellTrusted('DEVICES.deviceActivated');
  }

  private goOn(): void {
    // The wizard continues on the home page, a required activation goes on to load the general
    // data, and otherwise the user returns to the page before.
    if (this.isWizard) this.navigation.open('HOME');
    else if (this.isRequired) this.navigation.open('LOAD_GENERAL_DATA');
    else this.navigation.back();
  }

  /**
   * Gives false outside the wizard, where the panels get no button for leaving.
   */
  private createLeaveButton(key: PlainKey): ActionButton | false {
    return (
      this.isWizard && new ActionButton({ key, isSecondary: true, onTap: () => this.navigation.open('HOME') })
    );
  }

  /** The notice also mentions the PIN, if the wizard has offered one before. */
  private tellWizardOutcome(): void {
    // Goes by the stored settings, not by the steps taken here. If a PIN was offered but not set
    // and the phone was activated, the key is `CONFIGURATION.deviceActivatedPinCanceled`; without
    // an offer it would be `DEVICES.deviceActivated`.
    const { deviceActivation, pinResult } = Configuration.getSettings();
    const offeredPin = this.parameters.getBoolean('canActivatePin');
    const device = deviceActivation ? 'Activated' : 'Canceled';
    const outcome: PlainKey = offeredPin
      ? `CONFIGURATION.device${device}Pin${pinResult ? 'Activated' : 'Canceled'}`
      : `DEVICES.device${device}`;
    // One success of the two is enough for `tellTrusted`. If nothing was activated, the notice is
    // deferred, since this page is just being left.
    if (deviceActivation || (offeredPin && pinResult)) tellTrusted(outcome);
    else this.notificationHandler.deferToNextPage().showInfo(message(outcome));
  }
}

/**
 * Serves both ways to get an activation, at once or by proof. It stops further prompts, turns on
 * automatic login where that is allowed, and returns whatever storing the activation gives.
 */
function keepTrust(result: ActivationResult): Promise<boolean> {
  const data = Configuration.getDataForUser();
  if (data) JsonHelper.setBoolean(data, 'scanQr', true);
  Configuration.disableTrustedDevicePrompt();
  if (mayLogInByDevice()) setAutoLogin(true);
  return Configuration.setDeviceActivation(result);
}

/** Also says that the phone logs its owner in by itself from now on, and how to end that. */
function tellTrusted(key: PlainKey): void {
  const setting = message('CONFIGURATION.requireAuthenticationToLogin');
  // Read after `keepTrust` has run, so an automatic login that it turned on is mentioned.
  const logsIn = Configuration.getSettings().autoLoginWithTrustedDevice;
  tellKept(key, logsIn ? message('DEVICES.logsInByItself', setting) : '');
}

function describeDevice(): { name: string; pinId?: string } {
  // The `pinId` is undefined while no PIN is stored on this phone.
  return { name: getDeviceName(), pinId: Configuration.getSettings().pinResult?.pin?.id };
}

function createCodeField(): IntegerField {
  const code = new IntegerField();
  // Keeps the zeros at the beginning of a code.
  code.enableTextValue();
  code.alignLeft();
  code.setLabel(message('CONFIGURATION.confirmationCode'));
  code.setPlaceholder(message('CONFIGURATION.enterConfirmationCode'));
  return code;
}
