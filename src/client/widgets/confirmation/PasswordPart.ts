/*
 * Builds the part of a form in which the user either types a credential or confirms by
 * fingerprint. The constructor creates both looks once, hidden as a whole, and `setBiometric` then
 * switches between them by showing and hiding elements. The confirm button, a tap on the
 * fingerprint picture, a completed entry and the enter key lead to the same `confirm` callback, so
 * `isBiometric` tells which way the user took. Later option changes come in through `configure`.
 */
import { Icon } from '@/client/model/Icon';
import { FingerprintHelper } from '@/client/utils/biometrics/FingerprintHelper';
import { getPasswordInputMethod, getPasswordTypeName } from '@/client/utils/compatibility/passwords';
import { message } from '@/client/utils/text/TranslationHelper';
import { ActionButton } from '@/client/widgets/buttons/ActionButton';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';
import { glyph } from '@/client/widgets/core/glyph';
import type { PasswordInput } from '@/rest/model/access/PasswordInput';
import { isBlank } from '@/utils/MobileUtils';
import { AuthenticationField, type AuthenticationFieldOptions } from './AuthenticationField';
import { isOtp } from './confirmOptions';
import { createTitle } from './createTitle';
import { PinPadField } from './inputs/PinPadField';

export interface PasswordPartOptions
  extends Omit<AuthenticationFieldOptions, 'onComplete' | 'onEnter' | 'isPlain'> {
  /** Null shows the standard title with the name of the password, an empty text shows none. */
  readonly title?: string | null;
  readonly confirmIcon?: Icon | null;
  readonly confirmText?: string | null;
  /** A fingerprint confirms with the password that is stored on the phone. False where that isn't the one asked for. */
  readonly allowsBiometrics?: boolean;
}

/** The part of the form for a credential that is typed or confirmed by fingerprint, with the confirm button. */
export class PasswordPart extends AbstractWidget {
  /**
   * Stays null without an input or a way to type. Then no titles are added either, and fingerprint
   * mode is ruled out, which leaves the confirm button alone.
   */
  readonly field: AuthenticationField | null = null;
  /** Whether the user confirms with a fingerprint instead of typing. */
  isBiometric = false;
  private readonly isPin: boolean;
  private readonly titles = element('div', 'authenticationTitles');
  private readonly biometricMark = glyph(FingerprintHelper.getIcon(Icon.FINGERPRINT), 'biometricMark');
  private readonly confirmButton: ActionButton;
  private readonly typeButton: ActionButton;

  /** @param way null if there is nothing to type */
  constructor(
    private readonly input: PasswordInput | null,
    way: 'PASSWORD' | 'PIN' | null,
    private options: PasswordPartOptions,
    confirm: () => void,
  ) {
    super();
    this.initWidget(element('div', 'formContent'));
    this.setVisible(false);
    // Set before the titles and the mode, because `addTitles`, `canUseBiometrics` and
    // `setBiometric` read it.
    this.isPin = way === 'PIN';
    if (input && way) {
      // A PIN gets an input of its own, made from the maximum length in `pinInput`, or from 0 if
      // that is absent.
      const typed = this.isPin ? PinPadField.createPinInput(input.pinInput?.maxLength ?? 0) : input;
      this.field = new AuthenticationField(typed, { ...options, onComplete: confirm, onEnter: confirm });
      this.addTitles(input);
      this.element.append(this.titles, this.field.element);
    }
    this.confirmButton = new ActionButton({ onTap: confirm });
    this.confirmButton.setNoIconStyle();
    // Users take the picture for the fingerprint sensor, so a tap on it confirms, too.
    this.biometricMark.addEventListener('click', confirm);
    this.typeButton = new ActionButton({
      text: message('UI.usePassword', getPasswordTypeName(input) ?? ''),
      id: 'usePassword',
      isSecondary: true,
      // The field is hidden in fingerprint mode and couldn't take the focus, so the mode has to
      // change first.
      onTap: () => {
        this.switchToTyping();
        this.field?.focus();
      },
    });
    const actions = new ActionPanel(this.confirmButton, this.typeButton);
    actions.addFormStyle('smallSpace', 'noSideSpace');
    this.element.append(this.biometricMark, actions.element);
    // Has to come last: it shows or hides the titles, the picture and the typing button and labels
    // the confirm button, so they must exist.
    this.setBiometric(this.canUseBiometrics());
  }

  /**
   * Options that `changes` leaves out keep their values. The titles and the current mode stay as
   * they are; a new `allowsBiometrics` counts from the next `resetBiometricMode`.
   */
  configure(changes: PasswordPartOptions): void {
    this.options = { ...this.options, ...changes };
    this.field?.configure(changes);
    this.labelConfirmButton();
  }

  /**
   * Checks the conditions again, and leaves the mode alone if a fingerprint can't be used.
   */
  resetBiometricMode(): void {
    if (this.canUseBiometrics()) this.setBiometric(true);
  }

  switchToTyping(): void {
    this.setBiometric(false);
  }

  /**
   * Leaves the buttons as they are. A later change of mode calls this too and overrides the value
   * set here.
   */
  setInputVisible(isVisible: boolean): void {
    this.field?.setVisible(isVisible);
    this.titles.hidden = !isVisible;
  }

  /**
   * A fingerprint stands for the stored password, so it can replace neither a PIN nor the password
   * of another user. If `allowsBiometrics` isn't set, it counts as true.
   */
  private canUseBiometrics(): boolean {
    return (
      this.field !== null &&
      !this.isPin &&
      (this.options.allowsBiometrics ?? true) &&
      !this.options.isOtherUser &&
      FingerprintHelper.canStorePassword(this.input) &&
      FingerprintHelper.isPasswordStored('CONFIRMATION')
    );
  }

  private setBiometric(isBiometric: boolean): void {
    this.isBiometric = isBiometric;
    this.setInputVisible(!isBiometric);
    this.typeButton.setVisible(isBiometric);
    this.biometricMark.hidden = !isBiometric;
    const hasBox = !this.isPin && getPasswordInputMethod(this.input) === 'textBox';
    this.element.classList.toggle('passwordPart-typed', hasBox && !isBiometric);
    this.labelConfirmButton();
  }

  private labelConfirmButton(): void {
    const { confirmIcon, confirmText } = this.options;
    // A configured icon or text wins in both modes. With neither set, typing gives the text of
    // 'UI.confirm' and no icon, while fingerprint mode gives its own text and icon.
    const icon = confirmIcon ?? (this.isBiometric ? FingerprintHelper.getIcon(Icon.FINGERPRINT) : null);
    const text = this.isBiometric ? FingerprintHelper.getText('CONFIRM') : message('UI.confirm');
    this.confirmButton.setText(confirmText ?? text, 'confirm');
    if (icon) this.confirmButton.setIcon(icon);
    else this.confirmButton.removeIcon();
  }

  private addTitles(input: PasswordInput): void {
    const key = isOtp(input) ? 'GENERAL.typeOtpRequired' : 'GENERAL.typePasswordRequired';
    // A PIN ignores the configured title. For the rest, `??` replaces only a missing title, so an
    // empty one gets through to the blank check and no title is added.
    const text = this.isPin
      ? message('GENERAL.typePinRequired')
      : (this.options.title ?? message(key, getPasswordTypeName(input) ?? ''));
    if (!isBlank(text)) {
      const title = createTitle(text);
      if (this.isPin) title.addStyleName('infoBoxSpace');
      this.titles.append(title.element);
    }
    if (!this.isPin && input.confirmationPasswordOncePerSession) {
      this.titles.append(element('div', 'description', message('UI.confirmationPasswordForWholeSession')));
    }
  }
}
