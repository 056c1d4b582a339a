/*
 * Lists the user's own accounts, each with what it received today, this week and this month. The
 * page loads the accounts and makes one row for each; a row then fetches its totals by itself, so
 * the page doesn't wait for them. A tap on a total puts the loaded answer into `periodAccount` and
 * then opens the search page, which takes it from there.
 */
import { Period } from '@/client/model/Period';
import { Page } from '@/client/ui/Page';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { shell } from '@/client/utils/shell';
import { Turn } from '@/client/utils/Turn';
import { PeriodTranslationHandler } from '@/client/utils/text/bankingTranslationHandlers';
import { message } from '@/client/utils/text/TranslationHelper';
import { AbstractWidget, type Content } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';
import { createBlock } from '@/client/widgets/core/parts';
import { column } from '@/client/widgets/forms/column';
import { AccountsApi } from '@/rest/api/banking/AccountsApi';
import type { Account } from '@/rest/model/banking/Account';
import { JsonHelper } from '@/rest/model/json/JsonHelper';
import { ACCOUNT_CARD_STYLE, createAccountHeader } from '../../banking/accountCard';
import { AccountSummarySimpleList } from '../../banking/accounts/AccountSummarySimpleList';
import { createTotal } from './createTotal';
import { loadTotals } from './loadTotals';
import { periodAccount } from './periodAccount';

export class TransactionsPage extends Page {
  protected override readonly title = 'TRANSACTIONS.heading';

  protected override async createWidget(): Promise<Content> {
    periodAccount.withdraw();
    const accounts = await this.load(AccountsApi.listAccountsByOwner, { owner: 'self' });
    return column(new AccountSummarySimpleList(accounts, (account) => new AccountRow(account)));
  }

  /** Loads the totals again after a sleep: "today" may be another day by then. */
  override onShown(): void {
    this.reloadAfterSleep(() => AccountsApi.listAccountsByOwner({ owner: 'self' }));
  }
}

/** What an account received at this point of sale today, this week and this month. */
class AccountRow extends AbstractWidget {
  private readonly turn = new Turn();
  private readonly loadingLabel = element(
    'div',
    'infoBoxLabelSpace accountCardLabel',
    message('TRANSACTIONS.loadingBalances'),
  );

  constructor(private readonly account: Account) {
    super();
    this.initWidget(
      createBlock(`${ACCOUNT_CARD_STYLE} accountRow`, createAccountHeader(account.type), this.loadingLabel),
    );
    // Not awaited, as a constructor can't wait: the row shows its loading label until the totals
    // arrive.
    this.loadPeriods();
  }

  /**
   * Asks for the three totals one after the other and collects the lines in an element that isn't
   * on the page yet. The label gives way only when all three are there. If the week fails, for
   * example, today's line is dropped as well, the label says that the totals are unavailable, and
   * the error is passed on.
   */
  private async loadPeriods(): Promise<void> {
    const lines = element('div', 'accountCardLines');
    try {
      for (const period of [Period.TODAY, Period.WEEK, Period.MONTH]) {
        lines.append(this.createLine(period, await loadTotals(this.turn, this.account, period)));
      }
    } catch (error) {
      this.loadingLabel.textContent = message('TRANSACTIONS.unavailable');
      throw error;
    }
    this.loadingLabel.replaceWith(lines);
    ScriptBridge.refreshScroll(true);
  }

  private createLine(period: Period, answer: Account): HTMLElement {
    const received = element('span', 'accountCardValue');
    // `createTotal` returns an element or, without a figure, plain text; `append` takes both.
    received.append(
      createTotal(this.account.currency, JsonHelper.getBigDecimal(answer.status?.incoming, 'sum')),
    );
    const line = element('button', 'infoBox accountCardLine');
    line.append(element('span', '', PeriodTranslationHandler.translate('PERIOD', period)), received);
    // Hands over the answer and not the listed account, because the answer's status belongs to the
    // period of this line.
    line.addEventListener('click', () => openSearch(period, answer));
    return line;
  }
}

function openSearch(period: Period, account: Account): void {
  periodAccount.give(account);
  shell().navigation.open('TRANSACTION_SEARCH', { period });
}
