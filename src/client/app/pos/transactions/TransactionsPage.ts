import { Page } from '@/client/ui/Page';
import { message } from '@/client/utils/text/TranslationHelper';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { column } from '@/client/widgets/forms/column';
import { AccountsApi } from '@/rest/api/banking/AccountsApi';
import { AccountSummarySimpleList } from '../../banking/accounts/AccountSummarySimpleList';
import { AccountRow } from './AccountRow';
import { periodAccount } from './periodAccount';

export class TransactionsPage extends Page {
  override getTitle(): string {
    return message('TRANSACTIONS.heading');
  }

  protected override async createWidget(): Promise<Content> {
    periodAccount.withdraw();
    const accounts = await this.load(AccountsApi.listAccountsByOwner, { owner: 'self' });
    return column(new AccountSummarySimpleList(accounts, (account) => new AccountRow(account)));
  }

  /** Loads the totals again after a sleep: "today" may be another day by then. */
  override onShown(): void {
    this.setResumeHandler(() => this.layout.reloadIfCurrent(this));
  }
}
