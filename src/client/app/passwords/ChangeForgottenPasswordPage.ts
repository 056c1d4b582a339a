/*
 * Replaces a forgotten password in two steps: first the proof, then the form. With a username in
 * the parameters, the guest types a code; with a key from the link, that step is skipped. Both
 * ways meet in `loadChangeForm`, which fetches what the server demands and keeps the proof for the
 * final request. `change` sends it, and either goes to the login or leaves the form open for
 * another answer.
 */
import type { Parameters } from '@/client/model/Parameters';
import { Page } from '@/client/ui/Page';
import type { PageContent } from '@/client/ui/PageConfiguration';
import { isGeneratedPassword } from '@/client/utils/compatibility/passwords';
import {
  getBody,
  isInternalErrorOfKind,
  isInvalidPassword,
  isValidationError,
} from '@/client/utils/errorQueries';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { message } from '@/client/utils/text/TranslationHelper';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { createPart } from '@/client/widgets/core/parts';
import { HintField } from '@/client/widgets/fields/text/HintField';
import { PlainTextField } from '@/client/widgets/fields/text/PlainTextField';
import { TextField } from '@/client/widgets/fields/text/TextField';
import { column } from '@/client/widgets/forms/column';
import { DetailsBox } from '@/client/widgets/forms/DetailsBox';
import { FormPanel } from '@/client/widgets/forms/FormPanel';
import { AuthApi, type ChangeForgottenPassword } from '@/rest/api/access/AuthApi';
import type { DataForChangeForgottenPassword } from '@/rest/model/access/PasswordInput';
import { ErrorKind, ForgottenPasswordErrorCode } from '@/rest/model/enums';
import { ResponseHttpStatus } from '@/rest/model/errors/ResponseHttpStatus';
import { Html } from '@/utils/Html';
import { isBlank } from '@/utils/MobileUtils';
import { getLoginPasswordInput } from '../login/loginData';
import { NewPasswordFields } from './NewPasswordFields';

/** What proves that the account is the guest's: the code that was sent, or the key from the link in the e-mail. */
type Proof = { readonly user: string; readonly code: string } | { readonly key: string };

/** A guest proves to be the owner of an account, and gets a new password for it. */
export class ChangeForgottenPasswordPage extends Page {
  protected override readonly title = 'LOGIN.changeForgottenHeading';
  /**
   * A function, since `question` is null until `loadChangeForm` has its data, and remains null if
   * there is no security question.
   */
  protected override readonly floatsNotices = () => this.question;
  private question: HintField | null = null;

  protected override readonly onBack = () => this.navigation.replace('LOGIN');

  override handleUrl(_command: string, parameters: Parameters): () => void {
    // The key is read at once, but applied only when the returned function is called.
    const key = parameters.getString('key');
    return () => {
      if (isBlank(key)) return;
      // `createWidget` looks at the username first, so one left over from an earlier visit would
      // bring up the code form in spite of the key.
      this.parameters.remove('username');
      this.parameters.set('key', key);
      this.layout.reload();
    };
  }

  protected override async createWidget(): Promise<PageContent> {
    const user = this.parameters.getTextOfPage('username');
    if (!isBlank(user)) return this.createCodeForm(user);
    const key = this.parameters.getString('key') ?? '';
    try {
      // The `await` is needed: without it, a rejected request would leave the method without
      // passing through the catch below.
      if (!isBlank(key)) return await this.loadChangeForm({ key });
    } catch (error) {
      if (!isValidationError(error) && !isInvalidPassword(error)) throw error;
    }
    // Reached with a blank key as well as with a refused one. The notice waits for the next page,
    // because this one leads straight on to the login.
    this.notificationHandler.deferToNextPage().showError(message('LOGIN.error.invalidForgottenKey'));
    return { leadOn: () => this.navigation.open('LOGIN') };
  }

  private createCodeForm(user: string): Content {
    const code = this.inputs.registerField(new PlainTextField(message('LOGIN.verificationCode')), 'code');
    code.setPlaceholder(message('LOGIN.enterVerificationCode'));
    code.disableAutoCorrection();
    code.setAutoComplete('one-time-code');
    const onTap = async () => {
      this.notificationHandler.hideNotice();
      try {
        // The form takes the place of the code field within the same page. The code goes along in
        // the proof, as the final request needs it again.
        page.replaceChildren(await this.loadChangeForm({ user, code: code.getText() }));
        ScriptBridge.refreshScroll(true);
      } catch (error) {
        // Only a refused code is handled here, and the field stays for another try. Other errors
        // go on to the caller.
        if (!isValidationError(error) && !isInvalidPassword(error)) throw error;
        this.notificationHandler.showError(message('LOGIN.error.invalidVerificationCode'));
        code.markAsError();
      }
    };
    // `onTap` uses `page` above its declaration, which works because a tap can only come later.
    // The row shows the user without the key's type: "email:ann" becomes "ann".
    const page = column(
      new DetailsBox().addRows([message('UI.user'), getTypedName(user)]),
      new FormPanel(code),
      new ActionPanel({ key: 'LOGIN.validateCode', onTap }),
    );
    return page;
  }

  private async loadChangeForm(proof: Proof): Promise<HTMLElement> {
    // With a code, the guest has just tapped and waits for an answer, so progress is shown. With a
    // key, the page itself is still being created.
    const data = await this.load(AuthApi.getDataForChangeForgottenPassword, proof, {
      progress: 'code' in proof,
    });
    // Uses `answer` and `chosen`, which are declared further down, so it must not be called before
    // both are set.
    const submit = () => {
      this.notificationHandler.hideNotice();
      // If the server generates the password, `chosen` is null: nothing is validated and the
      // request gets no `newPassword`.
      if (chosen && !chosen.validate()) return;
      void this.change({
        ...proof,
        ...(chosen && { newPassword: chosen.getValue() }),
        ...(answer && { securityAnswer: answer.getText() }),
      });
    };
    this.question = isBlank(data.securityQuestion) ? null : new HintField(data.securityQuestion);
    const answer = this.question && this.createAnswerField();
    const chosen = isGeneratedPassword(data)
      ? null
      : new NewPasswordFields(
          this.inputs,
          {
            passwordInput: getLoginPasswordInput(),
            loginName: 'user' in proof ? getTypedName(proof.user) : undefined,
          },
          submit,
        );
    return column(
      answer && new FormPanel(this.question),
      answer && new FormPanel(answer),
      chosen && createPasswordForm(data, chosen),
      new ActionPanel({ key: 'UI.submit', onTap: submit }),
    );
  }

  private createAnswerField(): TextField {
    const field = this.inputs.registerField(new TextField(), 'securityAnswer');
    field.setPlaceholder(message('LOGIN.securityAnswer'));
    field.disableAutoCorrection();
    return field;
  }

  private async change(changeForgottenPassword: ChangeForgottenPassword): Promise<void> {
    try {
      const checkAt = { title: message('LOGIN.login'), anchor: 'LOGIN' } as const;
      await this.write(AuthApi.changeForgottenPassword, { changeForgottenPassword }, { checkAt });
    } catch (error) {
      this.onChangeFailure(error);
      return;
    }
    // The key exists only if the guest chose the password. A request with just `key` and
    // `securityAnswer` thus gets the text for a generated one.
    const isManual = 'newPassword' in changeForgottenPassword;
    const text = message(isManual ? 'LOGIN.changeForgottenDoneManual' : 'LOGIN.changeForgottenDoneGenerated');
    this.notificationHandler.deferToNextPage().showInfo(text);
    this.navigation.replace('LOGIN');
  }

  private onChangeFailure(error: unknown): void {
    if (!isInternalErrorOfKind(error, ErrorKind.FORGOTTEN_PASSWORD)) throw error;
    // If the body can't be read, both values are undefined and the error is thrown again below.
    const { keyInvalidated, code } = getBody(error, ResponseHttpStatus.INTERNAL_SERVER_ERROR) ?? {};
    // Comes before the check of the answer: if a wrong answer has also used up the key, another
    // try is pointless and the guest has to start again.
    if (keyInvalidated) {
      this.notificationHandler.deferToNextPage().showError(message('LOGIN.error.invalidKeySecurityAnswer'));
      this.navigation.replace('LOGIN');
    } else if (code === ForgottenPasswordErrorCode.INVALID_SECURITY_ANSWER) {
      // The name has to match the one under which `createAnswerField` registered the field.
      this.inputs.refuseField('securityAnswer', message('LOGIN.error.invalidSecurityAnswer'));
    } else {
      throw error;
    }
  }
}

/** Before the text that the guest typed, the user's key can have its type ("email:") or an apostrophe. */
const getTypedName = (user: string): string => user.replace(/^([^:]*:)?'?/, '');

/**
 * Without a description, the form has just the fields and no title, even if the type has a name.
 */
function createPasswordForm(
  { passwordType = {} }: DataForChangeForgottenPassword,
  chosen: NewPasswordFields,
): FormPanel {
  const { name = '', description = '' } = passwordType;
  if (isBlank(description)) return new FormPanel(...chosen.fields);
  const form = new FormPanel(createPart('passwordRules', Html.trust(description)), ...chosen.fields);
  form.showTitle(name);
  return form;
}
