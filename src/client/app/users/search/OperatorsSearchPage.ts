import { userForNfcFinishInitialize, userForNfcPersonalize } from '@/client/app/cards/chosenUsers';
import { type Search, SearchPage } from '@/client/ui/frames/SearchPage';
import { message } from '@/client/utils/text/TranslationHelper';
import { QueryDataList } from '@/client/widgets/lists/QueryDataList';
import { UserDetailedRow } from '@/client/widgets/lists/UserDetailedRow';
import { OperatorsApi } from '@/rest/api/users/OperatorsApi';
import { UserStatusEnum } from '@/rest/model/enums';
import type { User } from '@/rest/model/users/User';

/** The choice of the operator who gets a card. */
export class OperatorsSearchPage extends SearchPage<User> {
  protected override readonly keptFor = [];
  protected override readonly waitsFor = 'data';
  private readonly userId = this.parameters.getText('id');

  override getTitle(): string {
    return message('USERS.operatorSelectHeading');
  }

  protected override createSearch(): Search<User> {
    const list = new QueryDataList({
      search: OperatorsApi.searchUserOperators,
      query: { user: this.userId || 'self', statuses: [UserStatusEnum.ACTIVE, UserStatusEnum.BLOCKED] },
      createRow: (operator) => new UserDetailedRow(operator),
      onTap: (operator) => this.choose(operator),
    });
    return { list };
  }

  private choose(operator: User): void {
    const personalizes = !this.userId || this.parameters.getBoolean('personalize');
    (personalizes ? userForNfcPersonalize : userForNfcFinishInitialize).give(operator);
    this.navigation.open(personalizes ? 'NFC_PERSONALIZE' : 'NFC_FINISH_INITIALIZE');
  }
}
