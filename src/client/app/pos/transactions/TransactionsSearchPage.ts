import { Parameters } from '@/client/model/Parameters';
import { Period } from '@/client/model/Period';
import { type Search, SearchPage } from '@/client/ui/frames/SearchPage';
import type { PageContent } from '@/client/ui/PageConfiguration';
import { PeriodTranslationHandler } from '@/client/utils/text/enumTranslationHandlers';
import type { TransactionResult } from '@/rest/model/banking/TransactionResult';
import { TransactionKind } from '@/rest/model/enums';
import { loadTransactionSearch } from '../../banking/searches/loadTransactionSearch';
import { ownPaymentsIn } from './ownPaymentsIn';
import { periodAccount } from './periodAccount';
import { TransactionSummarySimpleList } from './TransactionSummarySimpleList';

/** The payments of one account at this point of sale, under their totals for a period. */
export class TransactionsSearchPage extends SearchPage<TransactionResult> {
  protected override readonly keptFor = ['TRANSACTION_DETAILS'] as const;
  private readonly period = Object.values(Period).find(
    (name) => name === this.parameters.getString('period'),
  );

  override getTitle(): string {
    return PeriodTranslationHandler.translate('HEADING', this.period) ?? '';
  }

  override isBounceEnabled(): boolean {
    return true;
  }

  protected override async createWidget(): Promise<PageContent> {
    return periodAccount.take(this) && this.period ? super.createWidget() : this.leadBack();
  }

  protected override async createSearch(): Promise<Search<TransactionResult>> {
    const account = periodAccount.require(this);
    const period = Parameters.require('period', this.period);
    const search = await loadTransactionSearch(this, TransactionKind.PAYMENT, {
      preset: { ...ownPaymentsIn(period), accountTypes: [account.type?.id ?? null] },
      currency: account.currency,
      isCompact: true,
    });
    return { ...search, head: new TransactionSummarySimpleList(account, period) };
  }
}
