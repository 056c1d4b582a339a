/*
 * Asks the server to help a guest who has forgotten a password, using a user, a medium and, if the
 * login data demands it, a captcha. Without reCAPTCHA, submit sends the request directly, with the
 * text captcha's answer if there is one. With reCAPTCHA, submit hides the form and shows the
 * challenge, whose token handler brings the form back and sends the request. After a success,
 * leadOn queues a notice for the next page and navigates. The fields are initialised from top to
 * bottom and build on one another, so their order matters.
 */
import { createCancelButton } from '@/client/ui/frames/createCancelButton';
import { Page } from '@/client/ui/Page';
import { getKnownMediums } from '@/client/utils/compatibility/passwords';
import { getForgotPasswordCaptchaInput } from '@/client/utils/compatibility/users';
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { isStatus } from '@/client/utils/errorQueries';
import { message, messageHtml } from '@/client/utils/text/TranslationHelper';
import { withinSentence } from '@/client/utils/text/withinSentence';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import { CaptchaField } from '@/client/widgets/confirmation/captcha/CaptchaField';
import { RecaptchaField } from '@/client/widgets/confirmation/captcha/RecaptchaField';
import { createMediumField } from '@/client/widgets/confirmation/createMediumField';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import type { RadioButtonGroupField } from '@/client/widgets/fields/choice/RadioButtonGroupField';
import { PrincipalField } from '@/client/widgets/fields/principal/PrincipalField';
import { HintField } from '@/client/widgets/fields/text/HintField';
import { TextField } from '@/client/widgets/fields/text/TextField';
import { column } from '@/client/widgets/forms/column';
import { FormPanel } from '@/client/widgets/forms/FormPanel';
import { AuthApi } from '@/rest/api/access/AuthApi';
import type { CaptchaResponse } from '@/rest/api/access/CaptchaApi';
import { isOlderThan } from '@/rest/isOlderThan';
import { CaptchaProviderEnum, SendMediumEnum } from '@/rest/model/enums';
import { ResponseHttpStatus } from '@/rest/model/errors/ResponseHttpStatus';
import { Html } from '@/utils/Html';
import { isBlank } from '@/utils/MobileUtils';
import { getDataForLogin, getDefaultPrincipalType, getTypedPrincipalTypes } from '../login/loginData';

/** A guest names an account, and is sent a code or a link for setting a new password. */
export class ForgotPasswordPage extends Page {
  protected override readonly title = 'LOGIN.forgotIdentificationOrPasswordHeading';
  protected override readonly floatsNotices = true;
  private readonly data = getDataForLogin();
  /**
   * The extra types for this page come before the usual ones. This list must exist before user and
   * form are initialised, as createUserField and getHint read it.
   */
  private readonly types = getTypedPrincipalTypes([
    ...(this.data.extraForgotPasswordPrincipalTypes ?? []),
    ...(this.data.principalTypes ?? []),
  ]);
  private readonly user = this.inputs.registerField(this.createUserField(), 'user');
  private readonly medium = this.createMediumField();
  /**
   * Undefined when the login data asks for no captcha. Both captcha fields below are then null,
   * and the request goes out without an answer.
   */
  private readonly provider = getForgotPasswordCaptchaInput(this.data)?.provider;
  private readonly captcha =
    this.provider === CaptchaProviderEnum.INTERNAL
      ? this.inputs.registerField(new CaptchaField(), 'captchaResponse')
      : null;
  private readonly recaptcha =
    this.provider === CaptchaProviderEnum.RECAPTCHA_V_2 ? new RecaptchaField() : null;
  private readonly form = column(
    new FormPanel(new HintField(this.getHint())),
    new FormPanel(this.user, this.medium, this.captcha),
    new ActionPanel({ key: 'UI.submit', onTap: () => this.submit() }, createCancelButton()),
  );

  /**
   * While the challenge is visible, going back returns to the form with its input instead of
   * leaving the page.
   */
  protected override readonly onBack = () =>
    this.recaptcha?.isVisible() ? this.showRecaptcha(false) : this.navigation.back();

  protected override createWidget(): Content {
    // A failed challenge brings the form back, so the user can submit again.
    this.recaptcha?.setFailureHandler(() => this.showRecaptcha(false));
    this.recaptcha?.setTokenHandler((response) => {
      this.showRecaptcha(false);
      void this.request({ response });
    });
    return column(this.form, this.recaptcha);
  }

  private getHint(): Html {
    const names = this.types.map(({ name = '' }) => name);
    // One type is named within the sentence, where join() simply yields its name. Any other number
    // of types is shown as a list.
    return names.length === 1
      ? messageHtml('LOGIN.changeForgottenHint', withinSentence(names.join()))
      : messageHtml('LOGIN.changeForgottenMultiplePrincipalsHint', Html.list(names));
  }

  private createUserField(): TextField | PrincipalField {
    const defaultType = getDefaultPrincipalType();
    // With one type, or a default one, the field for principals can be used. Several types without
    // a default leave open which one the user means, so a plain text field takes any of them.
    if (this.types.length === 1 || defaultType) return new PrincipalField({ types: this.types, defaultType });
    const field = new TextField(message('UI.user'));
    field.disableAutoCorrection();
    return field;
  }

  private createMediumField(): RadioButtonGroupField<SendMediumEnum> {
    const options = getKnownMediums(this.data.forgotPasswordMediums);
    const field = createMediumField('sendMedium', options);
    // With a single medium there is nothing to choose, so the field is hidden, but request still
    // reads its value.
    field.setVisible(options.length > 1);
    return field;
  }

  /**
   * Gives null when nothing has been entered. Plain text is trimmed first, so " anna " is looked
   * up as "anna".
   */
  private getUserKey(): string | null {
    const { user } = this;
    if (user instanceof PrincipalField) return EntityHelper.getUserKey(user.getValue());
    return isBlank(user.getText()) ? null : EntityHelper.getUserKey({ principal: user.getText().trim() });
  }

  /**
   * Switches both parts together, so that either the form or the challenge is visible.
   */
  private showRecaptcha(isShown: boolean): void {
    this.form.hidden = isShown;
    this.recaptcha?.setVisible(isShown);
  }

  private submit(): void {
    this.notificationHandler.hideNotice();
    // The text captcha is part of the form, so its answer can be sent along at once. The challenge
    // comes after the form, so the user is checked first: nobody should solve it only to learn
    // that the name is missing.
    if (!this.recaptcha) {
      void this.request(this.captcha?.getValue());
    } else if (this.inputs.requireValue(this.getUserKey(), 'user', 'UI.user')) {
      this.showRecaptcha(true);
    }
  }

  private async request(captcha: CaptchaResponse | undefined): Promise<void> {
    const user = this.getUserKey();
    const forgottenPasswordRequest = {
      user,
      sendMedium: this.medium.getValue(),
      ...(captcha && { captcha }),
    };
    try {
      const { sendMedium, sentTo = [] } = await this.write(AuthApi.forgottenPasswordRequest, {
        forgottenPasswordRequest,
      });
      this.leadOn(user, sendMedium, sentTo);
    } catch (error) {
      // Only an unknown user is handled here. Other errors are thrown on.
      if (!isStatus(error, ResponseHttpStatus.NOT_FOUND)) throw error;
      // The server has accepted the text of the captcha, and accepts each text only once.
      this.captcha?.requestNewCaptcha();
      this.notificationHandler.showError(message('LOGIN.error.userNotFound'));
    }
  }

  private leadOn(user: string | null, medium: SendMediumEnum | undefined, sentTo: readonly string[]): void {
    const notices = this.notificationHandler.deferToNextPage();
    // For versions before 13.0 the page shows a general notice and goes back, without opening the
    // page for the code.
    if (isOlderThan(13, 0)) {
      notices.showInfo(message('LOGIN.changeForgottenMailSent'));
      this.navigation.back();
      return;
    }
    // Everything except SMS, including a missing medium, gets the text for e-mail.
    const key =
      medium === SendMediumEnum.SMS ? 'LOGIN.changeForgotten.sent.SMS' : 'LOGIN.changeForgotten.sent.EMAIL';
    // The receivers are joined in brackets: two entries a and b give "[a, b]", and an empty list
    // gives "[]".
    notices.showInfo(message(key, `[${sentTo.join(', ')}]`));
    this.navigation.open('CHANGE_FORGOTTEN_PASSWORD', { username: user });
  }
}
