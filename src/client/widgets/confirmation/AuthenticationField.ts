import { Icon } from '@/client/model/Icon';
import { AuthenticationHandler, type CredentialField } from '@/client/utils/access/AuthenticationHandler';
import {
  getKnownMediums,
  getPasswordInputMethod,
  getPasswordMaxLength,
  getPasswordTypeName,
} from '@/client/utils/compatibility/passwords';
import { Configuration } from '@/client/utils/store/Configuration';
import { message } from '@/client/utils/text/TranslationHelper';
import { glyphButton } from '@/client/widgets/buttons/glyphButton';
import { element } from '@/client/widgets/core/element';
import { Field } from '@/client/widgets/fields/Field';
import type { PasswordInput } from '@/rest/model/access/PasswordInput';
import type { SendMediumEnum } from '@/rest/model/enums';
import type { Phone } from '@/rest/model/users/Phone';
import { isBlank } from '@/utils/MobileUtils';
import { createBlock } from '../core/parts';
import { isActive, isOtp } from './confirmOptions';
import { clearAfterSleep } from './inputs/clearAfterSleep';
import { PasswordField } from './inputs/PasswordField';
import { PinField } from './inputs/PinField';
import { PinPadField } from './inputs/PinPadField';
import { VirtualKeyboardField } from './inputs/VirtualKeyboardField';
import { OtpSender, type OtpSettings, type SendOtpHandler } from './OtpSender';

export interface AuthenticationFieldOptions extends OtpSettings {
  /** Whether the label is "Enter … here" instead of the password's name alone. */
  readonly enterHere?: boolean;
  readonly placeholder?: string | null;
  /**
   * True if somebody else than the phone's user confirms, such as the payer at a counter: the PIN and the password that
   * the phone keeps aren't theirs.
   */
  readonly isOtherUser?: boolean;
  /** Null if the page has a box for the login name. */
  readonly loginName?: null;
  /** Called when the last digit of a PIN is typed. */
  readonly onComplete?: (() => void) | null;
  readonly onEnter?: (() => void) | null;
  /** For a PIN that the user is choosing: its value has no salt, and it isn't cleared when the server refuses it. */
  readonly isPlain?: boolean;
}

/** The input for a credential, of the kind that the server asks for: a box, a virtual keyboard or the PIN pad. */
export class AuthenticationField extends Field<string> implements CredentialField {
  passwordInput: PasswordInput | null = null;
  private readonly inner = element('div', 'inputWrapper');
  /** Shows what was typed, and is marked when it is required or wrong. */
  private display: PasswordField | PinField | null = null;
  /** Holds the typed value: the text box itself, or a virtual keyboard. */
  private source: PasswordField | VirtualKeyboardField | null = null;
  private otpSender: OtpSender | null = null;
  private hasSentByItself = false;

  constructor(
    passwordInput: PasswordInput | null = null,
    private options: AuthenticationFieldOptions = {},
  ) {
    super();
    this.initWidget(element('div'));
    this.element.append(this.inner);
    if (passwordInput) this.setPasswordInput(passwordInput);
    if (!options.isPlain) AuthenticationHandler.setField(this);
    clearAfterSleep(this, options.isOtherUser);
  }

  setPasswordInput(input: PasswordInput): void {
    this.passwordInput = input;
    this.source = null;
    this.inner.replaceChildren();
    this.inner.classList.toggle('pin', this.isPinInput());
    if (this.isPinInput()) this.buildPinPad(input);
    else this.buildPasswordBox(input);
    this.setRequired(this.isRequired());
    this.otpSender?.element.remove();
    this.otpSender = null;
    if (!this.isPinInput() && isOtp(input)) this.buildSendButtons(getKnownMediums(input.otpSendMediums));
  }

  isPinInput(): boolean {
    const input = this.passwordInput;
    return !getPasswordInputMethod(input) && input?.allowedCredentials?.includes('pin') === true;
  }

  override getValue(): string | null {
    const value = this.source?.getValue() ?? null;
    if (value === null || !this.isPinInput() || this.options.isPlain) return value;
    return (Configuration.getSettings().pinResult?.salt ?? '') + value;
  }

  override setValue(text: string | null): void {
    this.source?.setValue(text);
  }

  clear(): void {
    this.setValue(null);
    this.box?.clear();
  }

  focus(): void {
    this.box?.focus();
  }

  setTabOrder(): void {
    this.box?.setTabIndex();
  }

  setLabel(text: string): void {
    if (this.display instanceof PasswordField) this.display.setLabel(text);
  }

  setPlaceholder(placeholder: string | null): void {
    this.configure({ placeholder });
  }

  setEnterCommand(onEnter: (() => void) | null): void {
    this.configure({ onEnter });
  }

  setCompleteCommand(onComplete: (() => void) | null): void {
    this.configure({ onComplete });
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

  /** Changes some of the options. Those for the layout of the inputs apply from the next `setPasswordInput` on. */
  configure(changes: AuthenticationFieldOptions): void {
    this.options = { ...this.options, ...changes };
    if (this.display instanceof PasswordField) this.display.setPlaceholder(this.options.placeholder ?? null);
  }

  sendOtp(medium: SendMediumEnum): void {
    this.otpSender?.sendOtp(medium);
  }

  markOtpSent(medium: SendMediumEnum): void {
    this.otpSender?.markOtpSent(medium);
  }

  /** Requests a one-time password without a tap if the user has none yet and it can be sent by only one medium. */
  autoSendOtp(): void {
    const [medium, another] = getKnownMediums(this.passwordInput?.otpSendMediums);
    if (!this.otpSender || !medium || another || this.hasSentByItself) return;
    if (isActive(this.passwordInput, 'password')) return;
    this.hasSentByItself = true;
    this.sendOtp(medium);
  }

  protected override get marked(): Field<unknown> | null {
    return this.display;
  }

  /** The text box, if the user types into it with the phone's keyboard. */
  private get box(): PasswordField | null {
    return this.source instanceof PasswordField ? this.source : null;
  }

  private buildPinPad(input: PasswordInput): void {
    this.display = new PinField(getPasswordMaxLength(input) ?? 0, () => this.options.onComplete?.());
    this.source = new PinPadField(input, this.display);
    this.inner.append(this.display.element, createBlock('authentication', this.source.element));
  }

  private buildPasswordBox(input: PasswordInput): void {
    const { enterHere, placeholder, isOtherUser, loginName } = this.options;
    const name = getPasswordTypeName(input) ?? '';
    const label = enterHere ? message('UI.enterHere', name) : name;
    const box = new PasswordField({ label, placeholder, passwordInput: input, isOtherUser, loginName });
    this.display = box;
    const method = getPasswordInputMethod(input);
    if (method === 'virtualKeyboard') this.buildKeyboard(input, box);
    else if (method === 'textBox') {
      box.setEnterCommand(() => this.options.onEnter?.());
      this.source = box;
      this.inner.append(box.element);
    }
  }

  private buildKeyboard(input: PasswordInput, box: PasswordField): void {
    box.makeDisplay();
    const clearMark = glyphButton('authenticationClear', Icon.CROSS, message('UI.clearSelection'));
    clearMark.hidden = true;
    clearMark.addEventListener('click', () => this.clear());
    const keyboard = new VirtualKeyboardField(input, box);
    keyboard.addChangeHandler(() => {
      clearMark.hidden = isBlank(box.getValue());
    });
    this.source = keyboard;
    this.inner.append(
      createBlock(
        'authentication',
        createBlock('authenticationInput', box.element, clearMark),
        keyboard.element,
      ),
    );
  }

  private buildSendButtons(mediums: readonly SendMediumEnum[]): void {
    this.otpSender = new OtpSender(
      mediums,
      () => this.options,
      () => this.clear(),
    );
    this.element.append(this.otpSender.element);
  }
}
