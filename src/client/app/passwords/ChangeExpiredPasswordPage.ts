import { MobileErrorHandler } from '@/client/ui/errors/MobileErrorHandler';
import { getExpiredPasswordTypeId } from '@/client/utils/compatibility/passwords';
import { message, messageHtml } from '@/client/utils/text/TranslationHelper';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { column } from '@/client/widgets/forms/column';
import { PasswordsApi } from '@/rest/api/access/PasswordsApi';
import { PasswordModeEnum } from '@/rest/model/enums';
import { PageNotAvailableException } from '@/rest/model/errors/exceptions';
import type { Html } from '@/utils/Html';
import { ChangePasswordPage } from './ChangePasswordPage';

/** Stands between the login and the application until the user has a new password. */
export class ChangeExpiredPasswordPage extends ChangePasswordPage {
  private failure: unknown = null;

  override getTitle(): string {
    const { name } = this.type;
    return name === undefined ? '' : message('USERS.changeExpiredPasswordHeading', name);
  }

  override getBackAction(): () => void {
    return () => {};
  }

  /** Not before: a connection that fails during the start takes the top bar's buttons away. */
  override onShown(): void {
    MobileErrorHandler.dispatch(this.failure);
    this.failure = null;
  }

  protected override async createWidget(): Promise<Content> {
    try {
      const type = getExpiredPasswordTypeId();
      if (!type) throw new PageNotAvailableException("The server doesn't say which password has expired");
      const passwordData = await this.load(PasswordsApi.getUserPasswordsData, { user: 'self', type });
      return this.createForm({ passwordData, confirmationPasswordInput: null });
    } catch (error) {
      // There is no page to return to: this one stands empty, with its button to log out.
      this.failure = error;
      return column();
    }
  }

  protected override getHint(): Html {
    const { mode, name = '' } = this.type;
    return mode === PasswordModeEnum.GENERATED
      ? messageHtml('USERS.expiredPasswordHint', name)
      : super.getHint();
  }

  protected override onPasswordChanged(): void {
    this.navigation.open('LOAD_GENERAL_DATA');
  }
}
