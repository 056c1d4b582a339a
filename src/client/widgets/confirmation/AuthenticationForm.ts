import { type ConfirmActionType, DEVICE_CONFIRMATION_PREFIX } from '@/client/model/access/ConfirmActionType';
import { AuthenticationHandler } from '@/client/utils/access/AuthenticationHandler';
import { FingerprintHelper } from '@/client/utils/biometrics/FingerprintHelper';
import { getPasswordTypeName } from '@/client/utils/compatibility/passwords';
import { isInvalidPassword } from '@/client/utils/errorQueries';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { shell } from '@/client/utils/shell';
import { Configuration } from '@/client/utils/store/Configuration';
import { message } from '@/client/utils/text/TranslationHelper';
import type { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';
import { present } from '@/client/widgets/core/parts';
import { isShown, whileShown } from '@/client/widgets/core/whileShown';
import { RadioButtonGroupField } from '@/client/widgets/fields/choice/RadioButtonGroupField';
import { optionResolver } from '@/client/widgets/fields/selection/OptionResolver';
import type { DeviceConfirmation } from '@/rest/model/access/DeviceConfirmation';
import type { PasswordInput } from '@/rest/model/access/PasswordInput';
import type { SendMediumEnum } from '@/rest/model/enums';
import type { Phone } from '@/rest/model/users/Phone';
import { isBlank } from '@/utils/MobileUtils';
import type { AuthenticationField } from './AuthenticationField';
import { ConfirmActionTypeTranslationHandler } from './ConfirmActionTypeTranslationHandler';
import {
  getConfirmOptions,
  getDeviceProblem,
  getPasswordProblem,
  isActive,
  isPinAsked,
  needsTrustedPhone,
} from './confirmOptions';
import { createSetUpPanel } from './createSetUpPanel';
import type { DeviceConfirmationHandler } from './device/DeviceConfirmationHandler';
import { DevicePart } from './device/DevicePart';
import type { SendOtpHandler } from './OtpSender';
import { PasswordPart, type PasswordPartOptions } from './PasswordPart';

/**
 * Called with the value for `confirmationPassword`. Until the returned promise settles, the form submits nothing else.
 */
export type SubmitHandler = (confirmationPassword: string | null) => unknown;

export interface AuthenticationFormOptions extends PasswordPartOptions {
  /** Without a handler, the form doesn't offer to confirm with a second phone. */
  readonly deviceHandler?: DeviceConfirmationHandler | null;
  /** False if the user has to fill in other fields first. By default, the box for the password gets the focus. */
  readonly takesFocus?: boolean;
  /** Asked in a popup before the form is submitted. */
  readonly question?: string | null;
  /** Shown if the user confirms without a credential. By default, it names what is required. */
  readonly missingText?: string;
  readonly onSubmit?: SubmitHandler | null;
}

/**
 * Asks for the credential that confirms an operation: a password, a code, the PIN, a fingerprint or a second phone. The
 * form is hidden until `setVisible(true)`, and is active only while it is in the document.
 */
export class AuthenticationForm extends AbstractWidget {
  /** Null if the server asks for nothing. */
  private input: PasswordInput | null = null;
  /** Whether the server asks although this phone is trusted: then its owner has to log in with it. */
  private needsLogin = isPhoneTrusted();
  private parts: Parts;
  private resetsScroll = true;
  private isAtWork = false;
  private isSubmitting = false;
  private isAskingFinger = false;

  constructor(
    private asked: PasswordInput | null,
    private options: AuthenticationFormOptions = {},
  ) {
    super();
    this.initWidget(element('div', 'form'));
    super.setVisible(false);
    this.parts = this.build();
    // While a request runs, the page takes no taps. So a tap means that the last submission is over.
    this.element.addEventListener('pointerdown', () => {
      this.isSubmitting = false;
    });
    whileShown(this.element, () => {
      if (this.isVisible() && !this.isAtWork) this.setVisible(true);
      return () => this.stop();
    });
  }

  /** Showing the form selects a way to confirm. Hiding it clears the credential and the second phone's confirmation. */
  override setVisible(visible: boolean): void {
    super.setVisible(visible);
    if (!visible) {
      this.stop();
      return;
    }
    // The user may come back from setting up what this phone has lacked.
    if (this.parts.setUp) this.parts = this.build();
    const { ways, chooser } = this.parts;
    const lacksDevice = ways[0] === 'DEVICE' && !isActive(this.input, 'device');
    chooser.setValue(ways[lacksDevice ? ways.length - 1 : 0] ?? null);
    this.showChosenPart();
    if (isShown(this.element)) this.start();
  }

  /** The field for the password or code; null if nothing is typed. */
  get field(): AuthenticationField | null {
    return this.parts.password.field;
  }

  /** Rebuilds the form and shows it. */
  refresh(resetsScroll = true): void {
    this.resetsScroll = resetsScroll;
    this.stop();
    this.parts = this.build();
    this.setVisible(true);
  }

  setPasswordInput(input: PasswordInput | null, resetsScroll = true): void {
    this.asked = input;
    this.refresh(resetsScroll);
  }

  /** Runs on a tap on the confirm button, on Enter, when the PIN is complete, and when the second phone approves. */
  async confirm(): Promise<void> {
    const { onSubmit, question } = this.options;
    if (!onSubmit || this.isBusy()) return;
    // The keyboard's Go key can get here, too.
    if (this.parts.ways.length === 0) this.checkWays();
    else if (isBlank(question)) await this.submit();
    else shell().notices.confirm(question ?? '', () => void this.submit());
  }

  getConfirmationPassword(): string | null {
    const { device, password } = this.parts;
    if (!this.isDeviceChosen()) return password.field?.getValue() ?? null;
    return device?.approvedId ? DEVICE_CONFIRMATION_PREFIX + device.approvedId : null;
  }

  /** Call this once the server has accepted the password: offers to store it for confirming by fingerprint. */
  async offerToStorePassword(): Promise<void> {
    if (this.parts.ways.includes('PIN')) return;
    await FingerprintHelper.storePassword('CONFIRMATION', this.input, this.getConfirmationPassword());
  }

  processConfirmation(confirmation: DeviceConfirmation): void {
    this.parts.device?.processConfirmation(confirmation);
  }

  /** Changes some of the options. The title, the labels and the ways to confirm change with the next `refresh`. */
  configure(changes: AuthenticationFormOptions): void {
    this.options = { ...this.options, ...changes };
    this.parts.password.configure(changes);
  }

  setSubmitHandler(onSubmit: SubmitHandler | null): void {
    this.configure({ onSubmit });
  }

  setConfirmationQuestion(question: string | null): void {
    this.configure({ question });
  }

  setOtpChannel(otpChannel: string | null): void {
    this.configure({ otpChannel });
  }

  setSendOtpHandler(sendOtpHandler: SendOtpHandler | null): void {
    this.configure({ sendOtpHandler });
  }

  setMobilePhones(mobilePhones: readonly Phone[] | null): void {
    this.configure({ mobilePhones });
  }

  setPlaceholder(placeholder: string | null): void {
    this.configure({ placeholder });
  }

  setCredentialLabel(text: string): void {
    this.parts.password.field?.setLabel(text);
  }

  setPasswordInputVisible(isVisible: boolean): void {
    this.parts.password.setInputVisible(isVisible);
  }

  /** Whether the user confirms with a fingerprint instead of typing. */
  isBiometricMode(): boolean {
    return this.parts.password.isBiometric && this.isBiometricConfirmationAllowed();
  }

  resetBiometricMode(): void {
    this.parts.password.resetBiometricMode();
  }

  markOtpSent(medium: SendMediumEnum): void {
    this.parts.password.field?.markOtpSent(medium);
  }

  clear(): void {
    this.parts.password.field?.clear();
  }

  /** Subclasses can override this to forbid confirming by fingerprint. */
  protected isBiometricConfirmationAllowed(): boolean {
    return true;
  }

  private build(): Parts {
    const { deviceHandler, isOtherUser = false } = this.options;
    // In the session in which the phone has become trusted, the server asks for nothing more.
    const isDone = !this.needsLogin && isPhoneTrusted() && needsTrustedPhone(this.asked);
    this.input = isDone ? null : this.asked;
    const ways = getConfirmOptions(this.input, deviceHandler != null, isOtherUser);
    const chooser = new RadioButtonGroupField<ConfirmActionType>('confirmActionType', {
      label: message('DEVICES.confirmActionType'),
      resolver: optionResolver((way) => ConfirmActionTypeTranslationHandler.translate(way)),
      options: ways,
    });
    chooser.setVisible(ways.length > 1);
    chooser.addChangeHandler(() => {
      shell().notices.hideNotice();
      this.showChosenPart();
      this.prepareChosenWay();
    });
    const device =
      deviceHandler && ways.includes('DEVICE')
        ? new DevicePart(deviceHandler, () => this.confirmApproved())
        : null;
    const typed = ways.find((way) => way !== 'DEVICE') ?? null;
    const password = new PasswordPart(this.input, typed, this.options, () => void this.confirm());
    const setUp = isOtherUser ? null : createSetUpPanel(this.input, deviceHandler != null);
    const parts = present([chooser, device, password, setUp]);
    this.element.replaceChildren(...parts.map((part) => part.element));
    return { ways, chooser, device, password, setUp };
  }

  private start(): void {
    const { device, password } = this.parts;
    this.isAtWork = true;
    if (password.field) AuthenticationHandler.setField(password.field);
    device?.start();
    this.checkWays();
    this.prepareChosenWay();
    if (this.options.takesFocus ?? true) password.field?.focus();
  }

  private stop(): void {
    this.isAtWork = false;
    this.isSubmitting = false;
    this.parts.device?.stop();
    this.clear();
  }

  private isDeviceChosen(): boolean {
    return this.parts.chooser.getValue() === 'DEVICE';
  }

  private showChosenPart(): void {
    const { ways, device, password } = this.parts;
    device?.setVisible(this.isDeviceChosen());
    password.setVisible(ways.length > 0 && !this.isDeviceChosen());
  }

  /**
   * Shows an error if the user can't confirm in the selected way. If this way needs a one-time password, has the server
   * send one.
   */
  private prepareChosenWay(): void {
    const { ways, chooser, password } = this.parts;
    let problem: string | null = null;
    if (this.isDeviceChosen()) {
      problem = getDeviceProblem(this.input, ways.includes('PASSWORD'));
    } else if (chooser.getValue() === 'PASSWORD') {
      problem = getPasswordProblem(this.input);
      password.field?.autoSendOtp();
    }
    if (problem) shell().notices.showError(problem);
    ScriptBridge.refreshScroll(this.resetsScroll);
  }

  /** Shows an error if the server accepts only what this phone lacks: a PIN of the user's, or that it is trusted. */
  private checkWays(): void {
    if (this.parts.ways.length > 0) return;
    const ownKey = isPinAsked(this.input) ? 'GENERAL.error.noPin' : 'GENERAL.error.trustedDeviceRequired';
    shell().notices.showError(message(this.options.isOtherUser ? 'GENERAL.error.pinOfOtherPhone' : ownKey));
  }

  /** Confirms with the second phone's approval, even if the user has selected the password meanwhile. */
  private confirmApproved(): Promise<void> {
    this.parts.chooser.setValue('DEVICE');
    this.showChosenPart();
    return this.confirm();
  }

  private isBusy(): boolean {
    // The second phone may approve while a code is being sent.
    const isWaiting = this.element.closest('.mainContainer[inert]') !== null;
    return this.isSubmitting || this.isAskingFinger || shell().navigation.switching || isWaiting;
  }

  private async submit(): Promise<void> {
    AuthenticationHandler.reset();
    this.field?.clearValidationError();
    if (this.isMissing()) {
      if (this.isDeviceChosen() || !this.isBiometricMode()) return this.refuseMissing();
      await this.fillByFinger();
      if (this.isMissing()) return;
    }
    this.isSubmitting = true;
    try {
      await this.options.onSubmit?.(this.getConfirmationPassword());
    } catch (error) {
      if (this.input !== this.asked && isInvalidPassword(error)) {
        this.needsLogin = true;
        this.refresh();
      }
      throw error;
    } finally {
      this.isSubmitting = false;
    }
  }

  /** The server counts a missing credential as a wrong one, so it is never sent. */
  private isMissing(): boolean {
    return this.input !== null && isBlank(this.getConfirmationPassword());
  }

  private refuseMissing(): void {
    const way = this.parts.chooser.getValue();
    const typeName = way === 'PASSWORD' && getPasswordTypeName(this.input);
    const name = typeName || (way && ConfirmActionTypeTranslationHandler.translate(way));
    this.field?.markAsError();
    shell().notices.showError(this.options.missingText ?? message('GENERAL.error.required', name));
  }

  /**
   * Fills in the password that the phone has stored for the fingerprint, unless the phone returns none, or the user has
   * left the form meanwhile.
   */
  private async fillByFinger(): Promise<void> {
    const { password } = this.parts;
    const fill = (secret: string | null) => {
      if (secret === null) password.switchToTyping();
      else if (this.isAtWork) password.field?.setValue(secret);
    };
    this.isAskingFinger = true;
    try {
      await FingerprintHelper.retrievePassword('CONFIRMATION', this.input, fill, () => {
        password.field?.clear();
        password.switchToTyping();
      });
    } finally {
      this.isAskingFinger = false;
    }
  }
}

const isPhoneTrusted = (): boolean => Configuration.getSettings().deviceActivation !== null;

interface Parts {
  readonly ways: readonly ConfirmActionType[];
  readonly chooser: RadioButtonGroupField<ConfirmActionType>;
  readonly device: DevicePart | null;
  readonly password: PasswordPart;
  /** What leads to a way to confirm, if this phone lacks one. */
  readonly setUp: ActionPanel | null;
}
