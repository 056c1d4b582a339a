import { Parameters } from '@/client/model/Parameters';
import { shell } from '@/client/utils/shell';
import { QueryDataList } from '@/client/widgets/lists/QueryDataList';
import { InstallmentsApi } from '@/rest/api/banking/InstallmentsApi';
import type { RequestOf } from '@/rest/ask';
import type { TransactionSearchData } from '@/rest/model/banking/SearchData';
import type { InstallmentResult } from '@/rest/model/banking/TransactionResult';
import { InstallmentRow } from './InstallmentRow';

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

  static openDetails({ transaction }: InstallmentResult): void {
    shell().navigation.open('TRANSACTION_DETAILS', Parameters.ofIds(transaction?.id));
  }
}
