/*
 * Radio buttons over the given accounts, tied to the settings in both directions: the remembered
 * account is read once while the field is built, and later changes are written back.
 */
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { Configuration } from '@/client/utils/store/Configuration';
import { message } from '@/client/utils/text/TranslationHelper';
import { AccountWithNumberPanel } from '@/client/widgets/display/AccountWithNumberPanel';
import { RadioButtonGroupField } from '@/client/widgets/fields/choice/RadioButtonGroupField';
import type { Account } from '@/rest/model/banking/Account';

/** The choice of the account that receives the payment. The account that was chosen last time is preselected. */
export class AccountChoice extends RadioButtonGroupField<Account> {
  constructor(accounts: readonly Account[]) {
    super('accounts', {
      label: message('PAYMENTS.toAccount'),
      comparator: EntityHelper.areEquals,
      options: accounts,
    });
    this.selectFirst(false);
    // This overrides the first option selected above. The handler that stores the choice is added
    // only afterwards, so it isn't called for either preselection.
    this.setValue(Configuration.getSettings().lastUsedAccount);
    this.addChangeHandler(() => Configuration.setLastUsedAccount(this.getValue()));
  }

  protected override createOptionLabel(_text: string, account: Account): HTMLElement {
    return new AccountWithNumberPanel(account).element;
  }
}
