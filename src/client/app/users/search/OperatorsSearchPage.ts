/*
 * Lists the operators of the user given by the page parameter `id`, and opens a card page for the
 * one that is tapped. The same parameter, together with `personalize`, decides which card page
 * that is.
 */
import { openCardFor } from '@/client/app/cards/chosenUsers';
import { type Search, SearchPage } from '@/client/ui/frames/SearchPage';
import type { User } from '@/rest/model/users/User';
import { OperatorDataList } from './OperatorDataList';

/** Lets the user choose for which operator a card is written. */
export class OperatorsSearchPage extends SearchPage<User> {
  protected override readonly title = 'USERS.operatorSelectHeading';
  protected override readonly keptFor = [];
  protected override readonly waitsFor = 'data';
  private readonly userId = this.parameters.getText('id');

  protected override createSearch(): Search<User> {
    return { list: new OperatorDataList(this.userId || 'self', (operator) => this.choose(operator)) };
  }

  private choose(operator: User): void {
    // Without an `id` the card is personalized, whatever `personalize` says. With an `id`, that
    // takes `personalize` to be true; otherwise initializing is finished instead.
    const personalizes = !this.userId || this.parameters.getBoolean('personalize');
    openCardFor(operator, personalizes ? 'NFC_PERSONALIZE' : 'NFC_FINISH_INITIALIZE');
  }
}
