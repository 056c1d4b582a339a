/*
 * Lets the user pick another user and adds them to the own ignore list. The button waits for
 * running uploads, then `add` checks the choice, sends it and returns to the previous page with a
 * notice.
 */
import { Page } from '@/client/ui/Page';
import { UploadHandler } from '@/client/ui/UploadHandler';
import { message } from '@/client/utils/text/TranslationHelper';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { UserAutoCompleteField } from '@/client/widgets/fields/autocomplete/UserAutoCompleteField';
import { column } from '@/client/widgets/forms/column';
import { FormPanel } from '@/client/widgets/forms/FormPanel';
import { PaymentFeedbacksApi } from '@/rest/api/users/PaymentFeedbacksApi';
import type { User } from '@/rest/model/users/User';

export class TransactionFeedbackAddIgnoredUserPage extends Page {
  protected override readonly title = 'REFERENCES.addUserToIgnoreListHeading';

  protected override createWidget(): Content {
    const user = this.inputs.registerField(
      new UserAutoCompleteField({ label: message('USERS.selectUser') }),
      'user',
      true,
    );
    // The field is read inside the callback, so a choice made before the uploads have ended still
    // counts.
    const onTap = () => UploadHandler.runAfterUploads(() => this.add(user.getValue()));
    return column(
      new FormPanel(user),
      new ActionPanel({ key: 'REFERENCES.add', onTap }).addFormStyle('mediumSpace'),
    );
  }

  private async add(user: User | null): Promise<void> {
    // Removes the marks of an earlier attempt, which would otherwise remain beside a field that is
    // now filled.
    this.inputs.clearValidationMarks();
    // Covers both an empty field and a user without an id, since the request consists of the id
    // alone.
    if (!user?.id) {
      this.inputs.refuseField('user', message('REFERENCES.error.userRequired'));
      return;
    }
    await this.write(PaymentFeedbacksApi.addPaymentFeedbackIgnoredUser, { user: 'self', body: user.id });
    this.backWithInfo(message('REFERENCES.userAddedAsIgnored'));
  }
}
