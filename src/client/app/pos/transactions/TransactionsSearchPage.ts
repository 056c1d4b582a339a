import { Parameters } from '@/client/model/Parameters';
import { Period } from '@/client/model/Period';
import { type Search, SearchPage } from '@/client/ui/frames/SearchPage';
import type { PageContent } from '@/client/ui/PageConfiguration';
import { PeriodTranslationHandler } from '@/client/utils/text/enumTranslationHandlers';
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
  protected override readonly keptFor = ['TRANSACTION_DETAILS'] as const;
  private readonly period = Object.values(Period).find(
    (name) => name === this.parameters.getString('period'),
  );

  /** The totals of the page's period. Hidden while the list shows other payments: other filters, or another day by now. */
  private readonly totals = element('div');
  private readonly totalsTurn = this.createTurn();
  private query: object = {};
  /** The filters with which the page began. */
  private preset: object = {};

  override getTitle(): string {
    if (this.totals.hidden) return message('TRANSACTIONS.heading');
    return PeriodTranslationHandler.translate('HEADING', this.period) ?? '';
  }

  override isBounceEnabled(): boolean {
    return true;
  }

  protected override async createWidget(): Promise<PageContent> {
    const { period } = this;
    const type = this.parameters.getString('typeId');
    if (type && period && !periodAccount.take(this)) {
      periodAccount.give(await loadTotals(this.createTurn(), { type: { id: type } }, period));
    }
    return periodAccount.take(this) && period ? super.createWidget() : this.leadBack();
  }

  protected override async createSearch(): Promise<Search<TransactionResult>> {
    const account = periodAccount.require(this);
    const period = Parameters.require('period', this.period);
    // The totals that were tapped may be older than the list.
    const totals = this.reloadTotals();
    const search = await loadTransactionSearch(this, TransactionKind.PAYMENT, {
      preset: { ...ownPaymentsIn(period), accountTypes: [account.type?.id ?? null] },
      currency: account.currency,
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

  override onRedisplay(): void {
    if (this.entry.isOutdated) void this.reloadTotals();
    super.onRedisplay();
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
    const account = periodAccount.require(this);
    const period = Parameters.require('period', this.period);
    // The list tells the user of an error.
    const unavailable = { ...account, status: undefined };
    this.showTotals(await loadTotals(this.totalsTurn.renew(), account, period).catch(() => unavailable));
  }

  private showTotals(account: Account): void {
    const list = new TransactionSummarySimpleList(account, Parameters.require('period', this.period));
    this.totals.replaceChildren(list.element);
  }
}

/** The filters that are set, as text. */
function describe(query: object): string {
  return JSON.stringify(Object.entries(query).filter(([, value]) => value != null && String(value) !== ''));
}
