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
  /** For what goes and comes with the content but stands outside it. */
  readonly onToggle?: (isAsking: boolean) => void;
}

/**
 * First the form, then the credential, then the save. Holds a page's content; when an action needs a credential, the
 * confirmation form takes its place, and going back brings it again.
 */
export class CredentialStep extends AbstractWidget {
  private content = column();
  private asked: { readonly input: PasswordInput; readonly form: AuthenticationForm } | null = null;
  private formerBackAction: (() => void) | null = null;

  constructor(private readonly options: CredentialStepOptions = {}) {
    super();
    this.initWidget(element('div'));
    this.element.append(this.content);
    // A page that waits in the history comes back with its content.
    whileShown(this.element, () => () => this.close());
  }

  /** Null while no credential was asked for. */
  get form(): AuthenticationForm | null {
    return this.asked?.form ?? null;
  }

  /** Lays the contents out as a column, in place of those that were there. */
  around(...contents: readonly Optional<Content>[]): this {
    const former = this.content;
    this.content = column(...contents);
    this.content.hidden = former.hidden;
    former.replaceWith(this.content);
    return this;
  }

  /**
   * Runs the action with the credential that the input asks for; without an input at once, and with null.
   * @param options of the form, where they are known only now or differ from action to action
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
    const form = this.getForm(input, { ...this.options, ...options, onSubmit: action });
    if (!this.isAsking()) this.takeBackAction();
    shell().notices.hideNotice();
    this.showContent(false);
    form.setVisible(true);
  }

  isAsking(): boolean {
    return this.form?.isVisible() ?? false;
  }

  /** Back to the content. */
  close(): void {
    if (!this.isAsking()) return;
    const { navigation } = shell();
    // The next page may have set its own already.
    if (navigation.backAction === this.goBack) navigation.setBackAction(this.formerBackAction);
    this.form?.setVisible(false);
    this.showContent(true);
  }

  /** For a page that registers the step as a form: a refused field has to be seen. */
  markValidationErrors({ properties = [], customFields = [] }: InputError): void {
    if ([...properties, ...customFields].some((name) => name !== 'confirmationPassword')) this.close();
  }

  clearValidationErrors(): void {}

  /** Once the server has accepted the password: lets the phone keep it, for a finger to confirm with next time. */
  async offerToStorePassword(): Promise<void> {
    if (this.isAsking()) await this.form?.offerToStorePassword();
  }

  /** The form of the same input stays, so that no second code is sent unasked. */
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
