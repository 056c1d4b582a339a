/*
 * Changes one password of the logged-in user, sent to the server as user 'self', either typed or
 * generated depending on the mode of its type. The page takes the password from passwordToChange
 * when its widget is created, and builds the matching form from it. Submitting leads to change or
 * to generate, which write to the server, give a notice and then meet in finish. That method
 * updates the copy on the phone and calls onPasswordChanged last. Both writers return at once when
 * isChanged is set, so a tap while finish is still waiting can't send a second change.
 */
import { Page } from '@/client/ui/Page';
import type { PageContent } from '@/client/ui/PageConfiguration';
import { PasswordHelper } from '@/client/utils/access/PasswordHelper';
import { FingerprintHelper } from '@/client/utils/biometrics/FingerprintHelper';
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { isInvalidPassword } from '@/client/utils/errorQueries';
import { message, messageHtml } from '@/client/utils/text/TranslationHelper';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import { CredentialStep } from '@/client/widgets/confirmation/CredentialStep';
import { getPasswordProblem, isPinAsked } from '@/client/widgets/confirmation/confirmOptions';
import { PasswordField } from '@/client/widgets/confirmation/inputs/PasswordField';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { HintField } from '@/client/widgets/fields/text/HintField';
import { column } from '@/client/widgets/forms/column';
import { FormPanel } from '@/client/widgets/forms/FormPanel';
import { PasswordsApi } from '@/rest/api/access/PasswordsApi';
import type { PasswordData, PasswordType } from '@/rest/model/access/PasswordInput';
import { PasswordInputMethodEnum, PasswordModeEnum, PasswordStatusEnum } from '@/rest/model/enums';
import { Html } from '@/utils/Html';
import { NewPasswordFields } from './NewPasswordFields';
import { type PasswordToChange, passwordToChange } from './passwordToChange';

/** Changes one of the user's passwords: the user types the new one, or the server generates it. */
export class ChangePasswordPage extends Page {
  /**
   * A function rather than a value, because hint is still null here and is set only when
   * createForm runs.
   */
  protected override readonly floatsNotices = () => this.hint;
  /**
   * Stays empty until createForm fills it, so the title has to cope with a missing name.
   */
  protected type: PasswordType = {};
  private hint: FormPanel | null = null;
  /** True once the server has changed the password, even if the new one isn't stored on the phone yet. */
  private isChanged = false;

  protected override readonly title = () => message('USERS.changePasswordHeading', this.type.name ?? '');

  /**
   * When the page is left for itself, the password that was handed over is kept for it. Leaving
   * for another page drops it.
   */
  protected override onLeave(next: Page): void {
    if (next !== this) passwordToChange.clear();
  }

  /**
   * If no password has been handed over, there is nothing to change, and the page leads back
   * instead of building a form.
   */
  protected override createWidget(): PageContent | Promise<PageContent> {
    const password = passwordToChange.take(this);
    return password ? this.createForm(password) : this.leadBack();
  }

  protected onPasswordChanged(): void {
    this.navigation.back();
  }

  protected getHint(): Html {
    return Html.trust(this.type.description ?? '');
  }

  protected createForm(password: PasswordToChange): Content {
    // The type must be set first: getHint, the title and both kinds of form read it from the
    // field.
    this.type = password.passwordData.type ?? {};
    const hint = this.getHint();
    this.hint = hint.isBlank() ? null : new FormPanel(new HintField(hint));
    return this.type.mode === PasswordModeEnum.GENERATED
      ? column(this.hint, this.createGeneratedForm(password))
      : column(this.hint, ...this.createManualForm(password.passwordData));
  }

  private createManualForm({ status, requireOldPasswordForChange = true }: PasswordData): Content[] {
    const passwordType = this.type;
    // The old password is asked for unless the server says it isn't needed, and a missing flag
    // counts as needed. A password that was never created has no old one, so with NEVER_CREATED
    // the field is left out even if the flag is true, and change gets null.
    const asksOld = requireOldPasswordForChange && status !== PasswordStatusEnum.NEVER_CREATED;
    const old = asksOld ? new PasswordField({ label: message('USERS.oldPassword'), passwordType }) : null;
    // Refers to chosen before its declaration, which works because submit runs only on a tap or
    // the enter command, after the form has been built.
    const submit = () => {
      if (chosen.validate()) void this.change(old?.getValue() ?? null, chosen.getValue());
    };
    const chosen = new NewPasswordFields(this.inputs, { passwordType }, submit);
    old?.setEnterCommand(() => chosen.fields[0].focus(), 'next');
    // The name 'oldPassword' must match the one that change marks when the server rejects the old
    // password.
    const form = new FormPanel(this.inputs.registerField(old, 'oldPassword'), ...chosen.fields);
    form.showTitle(passwordType.name ?? '');
    return [form, new ActionPanel({ key: 'USERS.change', onTap: submit })];
  }

  private createGeneratedForm({
    passwordData: { status },
    confirmationPasswordInput: input,
  }: PasswordToChange): Content {
    const isRequired = PasswordHelper.isChangeRequired(status);
    const credential = new CredentialStep();
    const onTap = () => {
      // When no PIN is asked for, a problem with the credential stops the change here with a
      // notice, before the credential step starts.
      const problem = isPinAsked(input) ? null : getPasswordProblem(input);
      if (problem) this.notificationHandler.showAccept(problem);
      else credential.run(input, (password) => this.generate(isRequired, password));
    };
    // With a required change, EXPIRED gives the label 'USERS.generate' and the other statuses give
    // 'USERS.activate'. A voluntary change is labelled 'USERS.change'.
    const ofRequired = status === PasswordStatusEnum.EXPIRED ? 'USERS.generate' : 'USERS.activate';
    return credential.around(new ActionPanel({ key: isRequired ? ofRequired : 'USERS.change', onTap }));
  }

  private async change(oldPassword: string | null, newPassword: string): Promise<void> {
    if (this.isChanged) return;
    const type = EntityHelper.getIdentifier(this.type) ?? '';
    try {
      const request = { user: 'self', type, changePassword: { oldPassword, newPassword } };
      await this.write(PasswordsApi.changePassword, request, { checkAt: null });
    } catch (error) {
      // Marks the field and still throws the error on, so the caller's handling of errors applies
      // as well. Since isChanged is still false, the user can correct the input and submit again.
      if (isInvalidPassword(error)) this.inputs.markFieldAsError('oldPassword');
      throw error;
    }
    // Deferred because finish is about to leave this page, and the notice belongs on the one that
    // follows.
    this.notificationHandler.deferToNextPage().showInfo(message('USERS.changeDone', this.type.name ?? ''));
    await this.finish(newPassword);
  }

  private async generate(isRequired: boolean, confirmationPassword: string | null): Promise<void> {
    if (this.isChanged) return;
    const type = EntityHelper.getIdentifier(this.type) ?? '';
    // A required change and a voluntary one use different operations, and only the voluntary one
    // sends the confirmation password.
    const password = await (isRequired
      ? this.write(PasswordsApi.generatePassword, { type })
      : this.write(PasswordsApi.changeGenerated, { type, confirmationPassword }));
    // Shown before finish starts to wait, so the user gets the new password whatever happens to
    // the copy on the phone.
    this.notificationHandler.showLasting(
      messageHtml('USERS.changeDoneGenerated', this.type.name ?? '', password),
      false,
      type,
    );
    await this.finish(password ?? '');
  }

  /** The server has changed the password, so a failure to update the copy on the phone is ignored. */
  private async finish(password: string): Promise<void> {
    // Set before the wait below, since that is the time in which the form can still be tapped.
    this.isChanged = true;
    const input = { passwordType: { ...this.type, inputMethod: PasswordInputMethodEnum.TEXT_BOX } };
    await this.wait(FingerprintHelper.updateStoredPasswords(input, password).catch(() => false));
    this.onPasswordChanged();
  }
}
