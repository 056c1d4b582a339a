/*
 * Lets the user name the holder of a card in an autocomplete field, and hands that holder to the
 * page that writes the card. The page serves two anchors: the one it was opened with decides
 * whether the card is initialised or only personalised, and whether a broker's choice is
 * restricted.
 */
import { LoggedUser } from '@/client/ui/LoggedUser';
import { Page } from '@/client/ui/Page';
import { Configuration } from '@/client/utils/store/Configuration';
import { message } from '@/client/utils/text/TranslationHelper';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { afterLookUps } from '@/client/widgets/fields/autocomplete/afterLookUps';
import { UserAutoCompleteField } from '@/client/widgets/fields/autocomplete/UserAutoCompleteField';
import { column } from '@/client/widgets/forms/column';
import { FormPanel } from '@/client/widgets/forms/FormPanel';
import type { User } from '@/rest/model/users/User';
import { openCardFor } from './chosenUsers';

/** Asks who gets the card, when the logged-in user may not open the search for users. */
export class UserSelectPage extends Page {
  protected override readonly title = 'USERS.userSelectHeading';
  private readonly initializes = this.anchor === 'INITIALIZE_USER_SELECT';

  protected override createWidget(): Content {
    // Only brokers who initialise a card are limited to their own users. The same broker gets no
    // such filter when personalising.
    const ownUsersOnly = this.initializes && LoggedUser.isBroker();
    const field = new UserAutoCompleteField({
      label: message('PAYMENTS.user'),
      maySearch: ownUsersOnly || undefined,
    });
    if (ownUsersOnly) field.getSearchParams().brokers = [Configuration.getCurrentUser()?.id ?? null];
    // The field is read inside the callback, not at the moment of the tap, so that a look-up still
    // running can supply the user first.
    const next = () => afterLookUps(() => this.next(field.getValue()));
    return column(
      new FormPanel(this.inputs.registerField(field, 'user', true)),
      new ActionPanel({ key: 'GENERAL.next', onTap: next }),
    );
  }

  private next(user: User | null): void {
    // Removes the mark of an earlier attempt, so that it doesn't outlast a valid choice.
    this.inputs.clearValidationMarks();
    if (user) {
      openCardFor(user, this.initializes ? 'NFC_FINISH_INITIALIZE' : 'NFC_PERSONALIZE');
      return;
    }
    this.inputs.refuseField('user', message('CONFIGURATION.error.personalizeUserRequired'));
  }
}
