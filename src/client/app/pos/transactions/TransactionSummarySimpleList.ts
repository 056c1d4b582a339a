/*
 * Shows the totals of an account for a period as a card: the balance as the main figure, with the
 * sums received and spent below it. The list reuses the accounts' summary list with one entry, and
 * the row does all the formatting. The sums are read from the account's status, so the caller must
 * pass an account whose status was loaded for the same period; the period itself only chooses the
 * labels.
 */
import type { Period } from '@/client/model/Period';
import { formatMoney } from '@/client/utils/format/formatMoney';
import { PeriodTranslationHandler, type PeriodUsage } from '@/client/utils/text/bankingTranslationHandlers';
import { message } from '@/client/utils/text/TranslationHelper';
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { createBlock } from '@/client/widgets/core/parts';
import type { Account } from '@/rest/model/banking/Account';
import { JsonHelper } from '@/rest/model/json/JsonHelper';
import type { Decimal } from '@/utils/Decimal';
import {
  ACCOUNT_CARD_STYLE,
  createAccountHeader,
  createAccountLine,
  createMainFigure,
} from '../../banking/accountCard';
import { AccountSummarySimpleList } from '../../banking/accounts/AccountSummarySimpleList';
import { createTotal } from './createTotal';

/** A list with a single row: the totals of one account for a period. */
export class TransactionSummarySimpleList extends AccountSummarySimpleList {
  constructor(account: Account, period: Period) {
    // The row is built from the constructor's own arguments, as the list holds no other account.
    super([account], () => new TransactionSummaryRow(account, period));
  }
}

/** What an account received and spent in a period, and the difference between the two. */
export class TransactionSummaryRow extends AbstractWidget {
  constructor({ type, currency, status }: Account, period: Period) {
    super();
    const received = JsonHelper.getBigDecimal(status?.incoming, 'sum');
    const spent = JsonHelper.getBigDecimal(status?.outgoing, 'sum');
    // With 120 received and 45 spent, the result is 75; spending more makes it negative. If one
    // sum is missing, there is no difference to show, and `createTotal` gets the missing value
    // instead of a number.
    const result = createTotal(currency, received && spent && received.subtract(spent), 'balance');
    // Each line falls back to the text for unavailable sums on its own, so a known sum is still
    // shown if the other is missing.
    const createLine = (usage: PeriodUsage, sum: Decimal | null) =>
      createAccountLine(
        PeriodTranslationHandler.translate(usage, period),
        formatMoney(currency, sum) || message('TRANSACTIONS.unavailable'),
      );
    this.initWidget(
      createBlock(
        ACCOUNT_CARD_STYLE,
        createAccountHeader(type),
        createMainFigure(PeriodTranslationHandler.translate('RESULTS', period), result),
        createBlock('accountCardLines', createLine('RECEIVED', received), createLine('SPENT', spent)),
      ),
    );
  }
}
