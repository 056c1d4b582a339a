/*
 * Loads the card types from the server, narrows them to those that suit the task, and passes the
 * chosen one on. A single suitable type leads on at once, several are offered as radio buttons,
 * and none raises an error. `goOn` then opens the page that writes the card, or first the one that
 * settles who gets it. The type travels as a page parameter in the first case and through
 * `typeToInitialize` in the second.
 */
import { LoggedUser } from '@/client/ui/LoggedUser';
import { Page } from '@/client/ui/Page';
import type { PageContent } from '@/client/ui/PageConfiguration';
import { MobilePermissions } from '@/client/utils/access/MobilePermissions';
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { message } from '@/client/utils/text/TranslationHelper';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { RadioButtonGroupField } from '@/client/widgets/fields/choice/RadioButtonGroupField';
import { entityChoice } from '@/client/widgets/fields/selection/entityChoice';
import { HintField } from '@/client/widgets/fields/text/HintField';
import { column } from '@/client/widgets/forms/column';
import { FormPanel } from '@/client/widgets/forms/FormPanel';
import { NfcApi } from '@/rest/api/access/NfcApi';
import type { TokenType } from '@/rest/model/access/Permissions';
import { UnsupportedMobileOperationException } from '@/rest/model/errors/exceptions';
import type { User } from '@/rest/model/users/User';
import { userForInitializeCard, userForInitializeForUser } from '../chosenUsers';
import { typeToInitialize } from './typeToInitialize';

/** Asks for the type of the new card. With only one type the page is never shown. */
export class InitializeCardPage extends Page {
  protected override readonly title = 'CONFIGURATION.initializeCardHeading';
  private user: User | null = null;

  /**
   * Depends on `user`, so it gives its final answer only after `createWidget` has taken the
   * hand-over.
   */
  private get personalizes(): boolean {
    return this.user !== null || this.anchor === 'INITIALIZE_PERSONALIZE_CARD';
  }

  protected override async createWidget(): Promise<PageContent> {
    // Comes first, because the choice of the offered types below already asks `personalizes`.
    this.user = userForInitializeCard.take(this);
    const { initilizeTypes = [], personalizeTypes } = await this.load(NfcApi.getNfcDataForInitialize, {});
    // If the server allows A, B and C to be initialised but only B and D to be personalised, this
    // leaves B. A plain initialisation then offers A, B and C, while one with a user goes on with
    // B without asking.
    const personalizable = initilizeTypes.filter((type) => EntityHelper.indexOf(personalizeTypes, type) >= 0);
    const offered = this.personalizes ? personalizable : initilizeTypes;
    const [first, second] = offered;
    if (!first) {
      throw new UnsupportedMobileOperationException(message('CONFIGURATION.error.cardCannotBeInitialized'));
    }
    return second ? this.createChoice(offered, personalizable) : { leadOn: () => this.goOn(first) };
  }

  private createChoice(offered: readonly TokenType[], personalizable: readonly TokenType[]): Content {
    const choice = new RadioButtonGroupField<TokenType>(
      'tokenTypes',
      entityChoice(message('CONFIGURATION.selectTokenType'), offered),
    );
    const notice = new HintField(message('CONFIGURATION.cannotPersonalizeCard'));
    // Shows the notice for a type that can be initialised but not personalised. When the card also
    // gets a user, such types aren't offered, so the notice stays hidden for each choice.
    choice.addChangeHandler(() =>
      notice.setVisible(EntityHelper.indexOf(personalizable, choice.getValue()) < 0),
    );
    // Follows the handler, so that a change reported by this first selection already sets the
    // notice.
    choice.selectFirst(true);
    const key = this.personalizes ? 'CONFIGURATION.initializeAndPersonalize' : 'CONFIGURATION.initialize';
    return column(
      new FormPanel(choice, notice),
      new ActionPanel({ key, onTap: () => this.goOn(choice.getValue()) }),
    );
  }

  private goOn(type: TokenType | null): void {
    if (!type) return;
    if (!this.personalizes) {
      this.navigation.open('NFC_INITIALIZE', { tokenTypeId: type.id });
      return;
    }
    // Must be given before the next page opens: the page that finally writes the card takes the
    // type from here, and leads back if it has none.
    typeToInitialize.give(type);
    // The user is known already, so the only question left is whether they or one of their
    // operators get the card.
    if (this.user) {
      userForInitializeForUser.give(this.user);
      this.navigation.open('INITIALIZE_FOR_USER');
      return;
    }
    // Brokers may use the search even without `usersSearch`; anyone else without that permission
    // names the user in a single field.
    const maySearch = MobilePermissions.hasPermission('usersSearch') || LoggedUser.isBroker();
    this.navigation.open(maySearch ? 'INITIALIZE_USER_SEARCH_SELECT' : 'INITIALIZE_USER_SELECT');
  }
}
