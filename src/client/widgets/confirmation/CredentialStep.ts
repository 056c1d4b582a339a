import { isUnreadableField, refusesFields } from '@/client/utils/errorQueries';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { shell } from '@/client/utils/shell';
import { AbstractWidget, type Content } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';
import type { Optional } from '@/client/widgets/core/parts';
import { whileShown } from '@/client/widgets/core/whileShown';
import { column } from '@/client/widgets/forms/column';
import type { PasswordInput } from '@/rest/model/access/PasswordInput';
import type { InputError } from '@/rest/model/errors/InputError';
import { AuthenticationForm, type AuthenticationFormOptions, type SubmitHandler } from './AuthenticationForm';

export interface CredentialStepOptions extends Omit<AuthenticationFormOptions, 'onSubmit'> {
  /** Hides the parts of the page outside this widget, such as its header, while a credential is asked for. */
  readonly onToggle?: (isAsking: boolean) => void;
}

/**
 * Shows a page's content or, while an action needs a credential, the confirmation form. Going back shows the content.
 */
export class CredentialStep extends AbstractWidget {
  private content = column();
  private asked: { readonly input: PasswordInput; readonly form: AuthenticationForm } | null = null;
  private formerBackAction: (() => void) | null = null;

  constructor(private readonly options: CredentialStepOptions = {}) {
    super();
    this.initWidget(element('div'));
    this.element.append(this.content);
    // Close the form when the user leaves the page, so that a page kept in the history shows its content again.
    whileShown(this.element, () => () => this.close());
  }

  /** Null until a credential is asked for. */
  get form(): AuthenticationForm | null {
    return this.asked?.form ?? null;
  }

  /** Sets the page's content, which this widget shows while no credential is asked for. */
  around(...contents: readonly Optional<Content>[]): this {
    const former = this.content;
    this.content = column(...contents);
    this.content.hidden = former.hidden;
    former.replaceWith(this.content);
    return this;
  }

  /**
   * Runs the action with the credential that the input asks for. Without an input, runs it at once with null.
   * @param options the options of the form that are known only now, or that differ between actions
   */
  run(
    input: PasswordInput | null | undefined,
    action: SubmitHandler,
    options: AuthenticationFormOptions = {},
  ): void {
    if (!input) {
      action(null);
      return;
    }
    const onSubmit: SubmitHandler = async (password) => {
      try {
        await action(password);
      } catch (error) {
        if (isUnreadableField(error)) this.close();
        throw error;
      }
    };
    const form = this.getForm(input, { ...this.options, ...options, onSubmit });
    if (!this.isAsking()) this.takeBackAction();
    shell().notices.hideNotice();
    this.showContent(false);
    form.setVisible(true);
  }

  isAsking(): boolean {
    return this.form?.isVisible() ?? false;
  }

  /** Hides the form and shows the content again. */
  close(): void {
    if (!this.isAsking()) return;
    const { navigation } = shell();
    // The next page may have set its own back action already.
    if (navigation.backAction === this.goBack) navigation.setBackAction(this.formerBackAction);
    this.form?.setVisible(false);
    this.showContent(true);
  }

  /**
   * Called when the server refuses the request. If a field of the page is wrong, and not only the password, shows the
   * page's content again, so that the user can correct that field.
   */
  markValidationErrors(error: InputError): void {
    if (refusesFields(error)) this.close();
  }

  /** Call this once the server has accepted the password: offers to store it for confirming by fingerprint. */
  async offerToStorePassword(): Promise<void> {
    if (this.isAsking()) await this.form?.offerToStorePassword();
  }

  /** Reuses the form for the same password input: a new form would have the server send another one-time code. */
  private getForm(input: PasswordInput, options: AuthenticationFormOptions): AuthenticationForm {
    if (this.asked?.input === input) {
      this.asked.form.configure({ question: null, confirmText: null, confirmIcon: null, ...options });
      return this.asked.form;
    }
    this.close();
    this.form?.element.remove();
    const form = new AuthenticationForm(input, options);
    this.asked = { input, form };
    this.element.append(form.element);
    return form;
  }

  private takeBackAction(): void {
    const { navigation } = shell();
    this.formerBackAction = navigation.backAction;
    navigation.setBackAction(this.goBack);
  }

  private readonly goBack = (): void => {
    shell().notices.hideNotice();
    this.close();
    ScriptBridge.refreshScroll(true);
  };

  private showContent(isShown: boolean): void {
    this.content.hidden = !isShown;
    this.options.onToggle?.(!isShown);
  }
}
