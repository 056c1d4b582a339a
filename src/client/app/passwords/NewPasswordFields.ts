/*
 * Builds the two linked fields for a new password and registers them with the page's inputs. The
 * enter command leads from the first field to the second, and from there to the caller's onEnter.
 * Callers run validate before they use getValue, which reads the first field alone.
 */
import { shell } from '@/client/utils/shell';
import { message } from '@/client/utils/text/TranslationHelper';
import { PasswordField, type PasswordFieldOptions } from '@/client/widgets/confirmation/inputs/PasswordField';
import type { PageInputs } from '@/client/widgets/forms/PageInputs';

/** A new password, typed twice. */
export class NewPasswordFields {
  readonly fields: readonly [PasswordField, PasswordField];

  constructor(
    private readonly inputs: PageInputs,
    ofType: PasswordFieldOptions,
    onEnter: () => void,
  ) {
    // isNew comes after the spread, so it holds whatever the caller's options say.
    const options = { ...ofType, isNew: true };
    const password = new PasswordField({ ...options, label: message('USERS.newPassword') });
    // With a second login name, Chromium believes neither.
    const confirmation = new PasswordField({
      ...options,
      label: message('USERS.confirmPassword'),
      loginName: null,
    });
    password.setEnterCommand(() => confirmation.focus(), 'next');
    confirmation.setEnterCommand(onEnter);
    this.fields = [
      inputs.registerField(password, 'newPassword'),
      inputs.registerField(confirmation, 'confirmNewPassword'),
    ];
  }

  getValue(): string {
    return this.fields[0].getValue();
  }

  /** Shows an error when the two fields differ. */
  validate(): boolean {
    // Marks from an earlier attempt must go first, or a corrected pair would keep them. The check
    // compares the texts and nothing else, so two empty fields count as equal.
    this.inputs.clearValidationMarks();
    if (this.getValue() === this.fields[1].getValue()) return true;
    shell().notices.showError(message('USERS.error.passwordDoesNotMatch'));
    for (const field of this.fields) field.markAsError();
    return false;
  }
}
