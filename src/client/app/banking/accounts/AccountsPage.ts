import { Parameters } from '@/client/model/Parameters';
import { Page } from '@/client/ui/Page';
import type { PageContent } from '@/client/ui/PageConfiguration';
import { message } from '@/client/utils/text/TranslationHelper';
import { column } from '@/client/widgets/forms/column';
import { AccountsApi } from '@/rest/api/banking/AccountsApi';
import type { Account } from '@/rest/model/banking/Account';
import { AccountSummarySimpleList } from './AccountSummarySimpleList';
import { AccountsSummaryRow } from './AccountsSummaryRow';

export class AccountsPage extends Page {
  override getTitle(): string {
    return message('ACCOUNTS.heading');
  }

  override isBounceEnabled(): boolean {
    return true;
  }

  protected override async createWidget(): Promise<PageContent> {
    const request = { owner: 'self' };
    const accounts = await this.load(AccountsApi.listAccountsByOwner, request);
    const [first, second] = accounts;
    // With a single account there is nothing to choose.
    if (first && !second) return { leadOn: () => this.openHistory(first) };
    return column(
      new AccountSummarySimpleList(accounts, (account) => new AccountsSummaryRow(account), {
        onTap: (account) => this.openHistory(account),
        load: () => AccountsApi.listAccountsByOwner(request),
      }),
    );
  }

  private openHistory({ type }: Account): void {
    this.navigation.open('ACCOUNT_DETAILS', Parameters.of({ typeId: type?.id }));
  }
}
