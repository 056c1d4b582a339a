/*
 * Lets the user prove who they are with one of two fields, the PIN or the login password, and
 * offers a button to switch between them if there is a PIN. The shared state is `asked`: `askFor`
 * sets it and adapts visibility, title and button text to it, while validation, focus and
 * `getCredential` go by it. Submitting first runs `checkTyped`, and `onSubmit` is called only if
 * that passes; `getCredential` then gives the value under the property that fits the field.
 */
import { AuthenticationHandler } from '@/client/utils/access/AuthenticationHandler';
import { getPasswordTypeName } from '@/client/utils/compatibility/passwords';
import { shell } from '@/client/utils/shell';
import { message, messageHtml } from '@/client/utils/text/TranslationHelper';
import { ActionButton } from '@/client/widgets/buttons/ActionButton';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import { AuthenticationField } from '@/client/widgets/confirmation/AuthenticationField';
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { column } from '@/client/widgets/forms/column';
import { FormPanel } from '@/client/widgets/forms/FormPanel';
import type { DevicePinCredential } from '@/rest/api/access/DevicePinsApi';
import type { PasswordInput } from '@/rest/model/access/PasswordInput';
import { isBlank } from '@/utils/MobileUtils';

export interface PinCredentialOptions {
  readonly passwordInput: PasswordInput | null;
  /** Null while this phone has no PIN. */
  readonly pinInput: PasswordInput | null;
  readonly onSubmit: () => void;
}

/** Asks for the current PIN or the login password, before a PIN is set, changed or removed. */
export class PinCredentialStep extends AbstractWidget {
  private readonly password: AuthenticationField;
  private readonly currentPin: AuthenticationField | null;
  private readonly form: FormPanel;
  /**
   * This initializer runs before the constructor assigns `asked`, which works because `asked` is
   * read only on a tap. The error mark is taken off the old field before `askFor` hides it.
   */
  private readonly toggle = new ActionButton({
    isSecondary: true,
    onTap: () => {
      shell().notices.hideNotice();
      this.asked.clearValidationError();
      this.askFor(this.getOther());
    },
  });
  private asked: AuthenticationField;

  constructor({ passwordInput, pinInput, onSubmit }: PinCredentialOptions) {
    super();
    const onTap = () => this.checkTyped() && onSubmit();
    this.password = new AuthenticationField(passwordInput, { onEnter: onTap });
    // Null stays null: without a PIN there is no second field and no switch button, and the
    // password is asked for from the start.
    this.currentPin = pinInput && new AuthenticationField(pinInput);
    this.asked = this.currentPin ?? this.password;
    this.form = new FormPanel(this.password, this.currentPin).addFormStyle('mediumSpace');
    const submit = new ActionButton({ key: 'CONFIGURATION.submit', onTap });
    const actions = new ActionPanel(submit, this.currentPin && this.toggle).addFormStyle('smallSpace');
    this.initWidget(column(this.form, actions));
    // Comes last, since `askFor` needs the form and both fields to be assigned.
    this.askFor(this.asked);
  }

  /** The PIN or the password, whichever the user is being asked for. */
  getCredential(): DevicePinCredential {
    const value = this.asked.getValue();
    return this.asked === this.password ? { currentPassword: value } : { currentPin: value };
  }

  /**
   * Empties the hidden field too, because `askFor` hides a field without emptying it.
   */
  clear(): void {
    this.password.clear();
    this.currentPin?.clear();
  }

  focus(): void {
    this.asked.focus();
  }

  /** The server counts a missing credential as a wrong one, so the user is asked for it instead. */
  private checkTyped(): boolean {
    const { asked } = this;
    asked.clearValidationError();
    // A field without a password input passes even when it is empty, so `onSubmit` still runs.
    if (!asked.passwordInput || !isBlank(asked.getValue())) return true;
    const isPin = asked !== this.password;
    const name = isPin ? message('DEVICES.confirmActionType.PIN') : getPasswordTypeName(asked.passwordInput);
    asked.markAsError();
    shell().notices.showError(message('GENERAL.error.required', name));
    return false;
  }

  private getOther(): AuthenticationField {
    // With a PIN field, the password leads to the PIN and the PIN to the password. Without one,
    // the result is the password again.
    return (this.asked === this.password && this.currentPin) || this.password;
  }

  private askFor(field: AuthenticationField): void {
    const isPin = field !== this.password;
    const name = getPasswordTypeName(this.password.passwordInput);
    this.asked = field;
    this.password.setVisible(!isPin);
    this.currentPin?.setVisible(isPin);
    this.element.classList.toggle('pinCredentialStep-typed', !isPin);
    this.form.showTitle(
      isPin
        ? messageHtml('CONFIGURATION.enterDevicePinToConfirm')
        : messageHtml('CONFIGURATION.enterPasswordToConfirm', name),
    );
    this.toggle.setText(isPin ? message('UI.usePassword', name) : message('UI.usePin'));
    // This field is emptied when the server refuses the credential.
    AuthenticationHandler.setField(field);
    this.focus();
  }
}
