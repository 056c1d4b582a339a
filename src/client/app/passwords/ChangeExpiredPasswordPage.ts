/*
 * Reuses the form of ChangePasswordPage for the one password type that is reported as expired. It
 * loads that type's data for the user, blocks the way back, and leads on to LOAD_GENERAL_DATA
 * after the change.
 */
import { getExpiredPasswordTypeId } from '@/client/utils/compatibility/passwords';
import { message, messageHtml } from '@/client/utils/text/TranslationHelper';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { PasswordsApi } from '@/rest/api/access/PasswordsApi';
import { PasswordModeEnum } from '@/rest/model/enums';
import { PageNotAvailableException } from '@/rest/model/errors/exceptions';
import type { Html } from '@/utils/Html';
import { ChangePasswordPage } from './ChangePasswordPage';

/** Shown after the login: the user must replace the expired password before they can use the application. */
export class ChangeExpiredPasswordPage extends ChangePasswordPage {
  /**
   * A function, because the type's name may not be known yet when the page is constructed; until
   * then the title is empty.
   */
  protected override readonly title = () => {
    const { name } = this.type;
    return name === undefined ? '' : message('USERS.changeExpiredPasswordHeading', name);
  };

  protected override readonly onBack = () => {};

  protected override async createWidget(): Promise<Content> {
    // Without a type there is nothing to ask the server for, so the page gives up before the
    // request.
    const type = getExpiredPasswordTypeId();
    if (!type) throw new PageNotAvailableException("The server doesn't say which password has expired");
    const passwordData = await this.load(PasswordsApi.getUserPasswordsData, { user: 'self', type });
    return this.createForm({ passwordData, confirmationPasswordInput: null });
  }

  protected override getHint(): Html {
    // Only a generated password needs the special hint.
    const { mode, name = '' } = this.type;
    return mode === PasswordModeEnum.GENERATED
      ? messageHtml('USERS.expiredPasswordHint', name)
      : super.getHint();
  }

  protected override onPasswordChanged(): void {
    this.navigation.open('LOAD_GENERAL_DATA');
  }
}
