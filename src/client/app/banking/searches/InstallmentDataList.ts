/*
 * Runs the search for installments and turns each result into a row with the other party, due
 * date, status and amount. The list passes the search data on to its rows, because a result refers
 * to its currency only by a key. Tapping a row opens the transaction behind the installment.
 */
import { message } from '@/client/utils/text/TranslationHelper';
import { opens } from '@/client/widgets/core/opens';
import { QueryDataList } from '@/client/widgets/lists/QueryDataList';
import { InstallmentsApi } from '@/rest/api/banking/InstallmentsApi';
import type { RequestOf } from '@/rest/ask';
import type { TransactionSearchData } from '@/rest/model/banking/SearchData';
import type { InstallmentResult } from '@/rest/model/banking/TransactionResult';
import { findCurrency } from '../findCurrency';
import { TransEntryRow } from '../TransEntryRow';

/**
 * Derived from the API function, so the filters, the page and this list follow any change to its
 * request.
 */
export type InstallmentQuery = RequestOf<typeof InstallmentsApi.searchInstallments>;

export class InstallmentDataList extends QueryDataList<InstallmentQuery, InstallmentResult> {
  constructor(query: InstallmentQuery, data: TransactionSearchData) {
    super({
      search: InstallmentsApi.searchInstallments,
      query,
      createRow: (installment) => new InstallmentRow(installment, data),
      onTap: InstallmentDataList.openDetails,
    });
  }

  /**
   * Passes the id of the transaction, not one of the installment; it is undefined if the result
   * has no transaction.
   */
  static readonly openDetails = opens('TRANSACTION_DETAILS', ({ transaction }: InstallmentResult) => ({
    id: transaction?.id,
  }));
}

export class InstallmentRow extends TransEntryRow {
  constructor(installment: InstallmentResult, data: TransactionSearchData) {
    const { transaction, dueDate, status, number, totalInstallments, amount } = installment;
    // A payment that recurs until it is cancelled has no total number of installments.
    const isCounted = number !== undefined && totalInstallments !== undefined;
    // Number 2 with a total of 6 gives one line, "Number: 2 of 6"; if either is missing, the list
    // of lines is empty. The currency is null when no account type matches the key.
    super({
      user: transaction?.related?.user ?? transaction?.relatedUser,
      relatedName: transaction?.relatedName,
      date: dueDate,
      isDateOnly: true,
      installmentStatus: status,
      infoLines: isCounted ? [message('PAYMENTS.installmentNumberOfTotal', number, totalInstallments)] : [],
      amount,
      currency: findCurrency(data.accountTypes, transaction?.currency),
    });
  }
}
