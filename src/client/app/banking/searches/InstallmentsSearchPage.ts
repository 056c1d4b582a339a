/*
 * Searches the user's scheduled payments by installment. The page first loads the choices and the
 * default query from the server, and only then creates the filters and the list, both around one
 * query object.
 */
import { type Search, SearchPage } from '@/client/ui/frames/SearchPage';
import { InstallmentsApi } from '@/rest/api/banking/InstallmentsApi';
import type { InstallmentResult } from '@/rest/model/banking/TransactionResult';
import { InstallmentDataList, type InstallmentQuery } from './InstallmentDataList';
import { InstallmentSearchFiltersPanel } from './InstallmentSearchFiltersPanel';

export class InstallmentsSearchPage extends SearchPage<InstallmentResult> {
  protected override readonly title = 'PAYMENTS.scheduledPaymentsHeading';
  protected override readonly bounces = true;
  protected override readonly keptFor = ['TRANSACTION_DETAILS'] as const;

  protected override async createSearch(): Promise<Search<InstallmentResult>> {
    const data = await this.load(InstallmentsApi.getInstallmentsDataForSearch, { owner: 'self' });
    // The owner comes last so that it replaces any owner in the default query. Spreading also
    // makes a copy, so changes by the filters leave the loaded data alone.
    const query: InstallmentQuery = { ...data.query, owner: 'self' };
    return {
      filters: new InstallmentSearchFiltersPanel(query, data),
      list: new InstallmentDataList(query, data),
    };
  }
}
