import { Icon } from '@/client/model/Icon';
import {
  getExpiredPasswordTypeId,
  getPasswordInputMethod,
  getPasswordMode,
  getPasswordTypeId,
  isPasswordOnlyNumeric,
} from '@/client/utils/compatibility/passwords';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { Configuration } from '@/client/utils/store/Configuration';
import { message } from '@/client/utils/text/TranslationHelper';
import { glyphButton } from '@/client/widgets/buttons/glyphButton';
import { setDependentStyle } from '@/client/widgets/core/dependentStyle';
import { element } from '@/client/widgets/core/element';
import { glyph } from '@/client/widgets/core/glyph';
import { listenForEnter } from '@/client/widgets/core/listenForEnter';
import { InputField } from '@/client/widgets/fields/InputField';
import type { PasswordInput, PasswordType } from '@/rest/model/access/PasswordInput';
import { toPlainText } from '@/utils/toPlainText';
import { clearAfterSleep } from './clearAfterSleep';
import { createLoginNameBox } from './createLoginNameBox';

export interface PasswordFieldOptions {
  readonly label?: string | null;
  readonly placeholder?: string | null;
  readonly passwordInput?: PasswordInput | null;
  /** Instead of `passwordInput`, for a password that the user is choosing: it is always typed into a text box. */
  readonly passwordType?: PasswordType | null;
  /** True if somebody else than the phone's user types here. */
  readonly isOtherUser?: boolean;
  /** True if the phone's user types a password with which somebody else will log in. */
  readonly isForOtherUser?: boolean;
  /** True for a password that the user is choosing, so that browsers offer to save it. */
  readonly isNew?: boolean;
  /** The login name of the password, if it isn't the remembered one. Null if the page has a box for it. */
  readonly loginName?: string | null;
}

/** A box that hides what is typed, with an eye that shows it. */
export class PasswordField extends InputField<string> {
  private readonly eye = glyphButton('passwordEye', Icon.PASSWORD_EYE, message('UI.view'));
  private readonly isOneTimeCode: boolean;
  private enterCommand: (() => void) | null = null;

  constructor(options: PasswordFieldOptions = {}) {
    const { label = null, placeholder = null, passwordInput, passwordType, isOtherUser } = options;
    super(element('input', 'inputTextfield passwordWithEye'));
    const input: PasswordFieldOptions['passwordInput'] = passwordType
      ? { passwordType: { ...passwordType, inputMethod: 'textBox' } }
      : passwordInput;
    this.addStyleName('password');
    this.setLabel(label);
    this.setPlaceholder(placeholder);
    this.eye.title = label ?? placeholder ?? '';
    this.isOneTimeCode = getPasswordMode(input) === 'otp';
    this.keepPrivate();
    this.tellBrowser(options, isOfLogin(input));
    if (isPasswordOnlyNumeric(input) && getPasswordInputMethod(input) === 'textBox') {
      this.takeOnlyDigits();
    }
    this.showCharacters(false);
    // Keep the focus in the box, so that the keyboard stays open when the eye is tapped.
    this.eye.addEventListener('mousedown', (event) => event.preventDefault());
    this.eye.addEventListener('click', () => this.toggleEye());
    this.element.append(this.eye);
    listenForEnter(this.input, () => this.enterCommand?.());
    clearAfterSleep(this, isOtherUser);
  }

  override getValue(): string {
    const { value } = this.input;
    return this.isOneTimeCode ? toPlainText(value) : value;
  }

  override setValue(text: string | null): void {
    this.input.value = text ?? '';
  }

  /** Also hides the characters again, for what is typed next. */
  clear(): void {
    this.setValue(null);
    this.showCharacters(false);
  }

  /** A blank text leaves the placeholder as it is. */
  setPlaceholder(text: string | null): void {
    ScriptBridge.setPlaceholder(text, this.input);
  }

  focus(): void {
    this.input.focus();
  }

  setTabIndex(): void {
    this.input.tabIndex = 2;
  }

  /** @param hint what the key says: "next" if the command only moves on to another field */
  setEnterCommand(command: (() => void) | null, hint: 'go' | 'next' = 'go'): void {
    this.enterCommand = command;
    this.input.enterKeyHint = hint;
  }

  toggleEye(): void {
    this.showCharacters(this.input.type === 'password');
  }

  hideEye(): void {
    this.eye.hidden = true;
  }

  /** Makes the box only show what a virtual keyboard types. The phone's keyboard never opens. */
  makeDisplay(): void {
    this.hideEye();
    this.input.readOnly = true;
    this.input.tabIndex = -1;
    setDependentStyle(this.input, 'readonly', true);
    this.input.addEventListener('focus', () => this.input.blur());
  }

  private showCharacters(areShown: boolean): void {
    this.input.type = areShown ? 'text' : 'password';
    this.input.classList.toggle('noSecurity', areShown);
    this.eye.setAttribute('aria-pressed', String(areShown));
    this.eye.replaceChildren(glyph(areShown ? Icon.PASSWORD_EYE_SLASH : Icon.PASSWORD_EYE));
  }

  /**
   * Turns off the corrections of the phone's keyboard. While the password is visible, the box is an ordinary text
   * input, and keyboards may store its words or send them to a server.
   */
  private keepPrivate(): void {
    this.input.setAttribute('autocapitalize', 'off');
    this.input.setAttribute('autocorrect', 'off');
    this.input.setAttribute('spellcheck', 'false');
  }

  /** Lets browsers fill in and save only the password with which the phone's user logs in. */
  private tellBrowser(
    { isOtherUser, isForOtherUser, isNew, loginName }: PasswordFieldOptions,
    isOfLogin: boolean,
  ): void {
    const { principal } = Configuration.getSettings();
    // Members who log in only through an identity provider have no login name: any saved login would fit.
    const isNameless = principal === null && loginName === undefined && !isNew;
    const isOwn = isOfLogin && !this.isOneTimeCode && !isOtherUser && !isForOtherUser && !isNameless;
    this.input.autocomplete = isOwn ? (isNew ? 'new-password' : 'current-password') : 'one-time-code';
    if (loginName === null) return;
    // No saved login has the name "-".
    this.input.before(createLoginNameBox(isOwn ? (loginName ?? principal) : '-'));
  }

  /** The value stays a text, so it can have any length and leading zeros. */
  private takeOnlyDigits(): void {
    const { input } = this;
    input.inputMode = 'numeric';
    const keepDigits = () => {
      const digits = toPlainText(input.value).replace(/\D/g, '');
      if (digits !== input.value) input.value = digits;
    };
    // Changing a text that an input method still composes would double it.
    input.addEventListener('input', (event) => (event as InputEvent).isComposing || keepDigits());
    input.addEventListener('compositionend', keepDigits);
  }
}

/** Members can have further passwords, such as one for payments. */
function isOfLogin(input: PasswordFieldOptions['passwordInput']): boolean {
  const [id, ofLogin] = [getPasswordTypeId(input), getExpiredPasswordTypeId()];
  return id === null || ofLogin === null || id === ofLogin;
}
