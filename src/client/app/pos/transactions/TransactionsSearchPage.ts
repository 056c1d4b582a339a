import { Parameters } from '@/client/model/Parameters';
import { Period } from '@/client/model/Period';
import { type Search, SearchPage } from '@/client/ui/frames/SearchPage';
import type { PageContent } from '@/client/ui/PageConfiguration';
import { PeriodTranslationHandler } from '@/client/utils/text/bankingTranslationHandlers';
import { message } from '@/client/utils/text/TranslationHelper';
import { element } from '@/client/widgets/core/element';
import type { Account } from '@/rest/model/banking/Account';
import type { TransactionResult } from '@/rest/model/banking/TransactionResult';
import { TransactionKind } from '@/rest/model/enums';
import { loadTransactionSearch } from '../../banking/searches/loadTransactionSearch';
import { loadTotals } from './loadTotals';
import { ownPaymentsIn } from './ownPaymentsIn';
import { periodAccount } from './periodAccount';
import { TransactionSummarySimpleList } from './TransactionSummarySimpleList';

/** The payments of one account at this point of sale, under their totals for a period. */
export class TransactionsSearchPage extends SearchPage<TransactionResult> {
  protected override readonly bounces = true;
  protected override readonly keptFor = ['TRANSACTION_DETAILS'] as const;
  private readonly period = Object.values(Period).find(
    (name) => name === this.parameters.getString('period'),
  );

  /** The totals of the page's period. Hidden while the list shows other payments: other filters, or another day by now. */
  private readonly totals = element('div');
  private readonly totalsTurn = this.createTurn();
  private account: Account = {};
  private query: object = {};
  /** The filters with which the page began. */
  private preset: object = {};

  protected override readonly title = () => {
    if (this.totals.hidden) return message('TRANSACTIONS.heading');
    return PeriodTranslationHandler.translate('HEADING', this.period) ?? '';
  };

  protected override async createWidget(): Promise<PageContent> {
    const id = this.parameters.getString('typeId');
    const account = id ? { type: { id } } : periodAccount.take(this);
    if (!account || !this.period) return this.leadBack();
    this.account = account;
    return super.createWidget();
  }

  protected override async createSearch(): Promise<Search<TransactionResult>> {
    const period = Parameters.require('period', this.period);
    // The totals that were tapped may be older than the list.
    const totals = this.reloadTotals();
    // The amounts of the list need a currency.
    if (!this.account.currency) await totals;
    const { type, currency } = this.account;
    const search = await loadTransactionSearch(this, TransactionKind.PAYMENT, {
      preset: {
        ...ownPaymentsIn(period, this.parameters.getString('begin')),
        accountTypes: [type?.id ?? null],
      },
      currency,
      isCompact: true,
    });
    this.query = search.query;
    this.preset = { ...search.query };
    await totals;
    return { ...search, head: this.totals };
  }

  override onShown(): void {
    super.onShown();
    this.compareWithPeriod();
    this.setResumeHandler(() => this.compareWithPeriod());
  }

  protected override renewHead(): Promise<void> {
    return this.reloadTotals();
  }

  protected override onSearch(): void {
    this.compareWithPeriod();
    void this.reloadTotals();
    super.onSearch();
  }

  /** Shows the totals only above the payments of today, or of this week or month. */
  private compareWithPeriod(): void {
    const now = ownPaymentsIn(Parameters.require('period', this.period));
    this.totals.hidden = describe(this.query) !== describe({ ...this.preset, ...now });
    this.setTopBarTitle(this.getTitle());
  }

  private async reloadTotals(): Promise<void> {
    const { account } = this;
    const period = Parameters.require('period', this.period);
    this.account = await loadTotals(this.totalsTurn.renew(), account, period).catch((error: unknown) => {
      if (!account.currency) throw error;
      // The list tells the user of an error.
      return { ...account, status: undefined };
    });
    this.totals.replaceChildren(new TransactionSummarySimpleList(this.account, period).element);
  }
}

/** The filters that are set, as text. */
function describe(query: object): string {
  return JSON.stringify(Object.entries(query).filter(([, value]) => value != null && String(value) !== ''));
}
