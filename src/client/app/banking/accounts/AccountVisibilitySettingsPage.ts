/*
 * Lets users choose which of their accounts are visible. The page loads the accounts, shows a
 * check box for each, and on a tap of the button sends the ids of the checked ones as one list.
 * After that it has the general data loaded again.
 */
import { Page } from '@/client/ui/Page';
import { message } from '@/client/utils/text/TranslationHelper';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';
import { createBlock } from '@/client/widgets/core/parts';
import { AccountWithNumberPanel } from '@/client/widgets/display/AccountWithNumberPanel';
import { CheckBoxField } from '@/client/widgets/fields/choice/CheckBoxField';
import { column, pageHint } from '@/client/widgets/forms/column';
import { FormPanel } from '@/client/widgets/forms/FormPanel';
import { AccountVisibilityApi } from '@/rest/api/banking/AccountVisibilityApi';
import type { AccountVisibility } from '@/rest/model/banking/Account';

export class AccountVisibilitySettingsPage extends Page {
  protected override readonly title = 'ACCOUNTS.accountVisibilityHeading';
  protected override readonly floatsNotices = true;

  protected override async createWidget(): Promise<Content> {
    const { accounts = [] } = await this.load(AccountVisibilityApi.getUserAccountVisibilityData, {
      user: 'self',
    });
    const boxes = accounts.map(createCheckBox);
    // Boxes and accounts are matched by index, so both must keep their order. With three accounts
    // whose first and third boxes are checked, the result holds the first and third type ids; an
    // unchecked box, or a type without an id, yields an empty array, which flatMap drops.
    const getVisible = () =>
      accounts.flatMap(({ type }, index) => (boxes[index]?.getValue() && type?.id) || []);
    return column(
      pageHint(message('ACCOUNTS.visibilityHint')),
      new FormPanel(
        element('h2', 'sectionTitle', message('ACCOUNTS.visibleAccounts')),
        createBlock('visibleAccounts', ...boxes),
      ),
      new ActionPanel({ key: 'CONFIGURATION.saveSettings', onTap: () => this.save(getVisible()) }),
    );
  }

  /**
   * The list is the complete selection, not a difference: an account that can't be hidden is also
   * included while its box is checked.
   */
  private async save(accounts: readonly string[]): Promise<void> {
    await this.write(AccountVisibilityApi.saveUserAccountVisibility, {
      user: 'self',
      saveUserAccountVisibilityAsVisibleParams: { accounts },
    });
    // Reached only once the write has succeeded; if it fails, the general data stays as it is.
    this.navigation.reloadGeneralData();
  }
}

function createCheckBox(account: AccountVisibility): CheckBoxField {
  const box = new CheckBoxField();
  const label = new AccountWithNumberPanel(account).element;
  box.element.append(label);
  box.setLabelledBy(label);
  // Compared with true, so a flag that the server omits counts as no: the box is then unchecked,
  // or can't be changed.
  box.setValue(account.visible === true);
  box.setEnabled(account.canHide === true);
  return box;
}
