/*
 * Translates an installment into the values that a payment row displays, and leaves all the
 * drawing to the base class.
 */
import { message } from '@/client/utils/text/TranslationHelper';
import type { TransactionSearchData } from '@/rest/model/banking/SearchData';
import type { InstallmentResult } from '@/rest/model/banking/TransactionResult';
import { findCurrency } from '../findCurrency';
import { TransEntryRow } from '../TransEntryRow';

export class InstallmentRow extends TransEntryRow {
  constructor(installment: InstallmentResult, data: TransactionSearchData) {
    const { transaction, dueDate, status, number, totalInstallments, amount } = installment;
    // A payment that recurs until it is cancelled has no total number of installments.
    const isCounted = number !== undefined && totalInstallments !== undefined;
    // The user nested in the related account is preferred, and the transaction's own related user
    // is the fallback. Since the transaction may be absent, each access to it is optional, and the
    // row then gets neither name nor user.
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
