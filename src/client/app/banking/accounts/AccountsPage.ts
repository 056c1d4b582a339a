/*
 * Shows the user's accounts as cards, each of which opens its history. A single account leads
 * straight on to its history instead. With none or several, the cards appear and keep themselves
 * up to date through the load function given to them.
 */
import { Page } from '@/client/ui/Page';
import type { PageContent } from '@/client/ui/PageConfiguration';
import { PushNotifications } from '@/client/utils/push/PushNotifications';
import { opens } from '@/client/widgets/core/opens';
import { column } from '@/client/widgets/forms/column';
import { AccountsApi } from '@/rest/api/banking/AccountsApi';
import type { Account } from '@/rest/model/banking/Account';
import { AccountSummarySimpleList } from './AccountSummarySimpleList';
import { AccountsSummaryRow } from './AccountsSummaryRow';

export class AccountsPage extends Page {
  protected override readonly title = 'ACCOUNTS.heading';
  protected override readonly bounces = true;

  protected override async createWidget(): Promise<PageContent> {
    const request = { owner: 'self' };
    // Taken before the request, so that a gap during loading still makes the list load again.
    const { gaps } = PushNotifications;
    const accounts = await this.load(AccountsApi.listAccountsByOwner, request);
    const [first, second] = accounts;
    // With a single account there is nothing to choose.
    if (first && !second) return { leadOn: () => openHistory(first) };
    return column(
      new AccountSummarySimpleList(accounts, (account) => new AccountsSummaryRow(account), {
        onTap: openHistory,
        gaps,
        load: () => AccountsApi.listAccountsByOwner(request),
      }),
    );
  }
}

/**
 * Declared below the class that uses it, which works because createWidget runs only after the
 * module has been evaluated.
 */
const openHistory = opens('ACCOUNT_DETAILS', ({ type }: Account) => ({ typeId: type?.id }));
