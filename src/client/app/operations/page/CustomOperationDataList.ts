import { DataList } from '@/client/widgets/lists/DataList';
import type { RestResponse } from '@/rest/ApiCallback';
import type { ResultRow, RunOperationResult } from '@/rest/model/operations/RunOperationResult';
import { CustomOperationRow } from './CustomOperationRow';

/**
 * The rows of an operation's result. For more rows, `RunCustomOperationPage` runs the operation again and passes the
 * result to `receiveResult`.
 */
export class CustomOperationDataList extends DataList<ResultRow> {
  constructor(private readonly runForNextPage: () => void) {
    super();
    this.setVisible(false);
  }

  getNextPage(): { page: number; pageSize: number | null } {
    return { page: this.currentPage + 1, pageSize: this.pageSize };
  }

  receiveResult({ columns = [], rows = [] }: RunOperationResult, response: RestResponse | null): void {
    this.setRowResolver((row) => new CustomOperationRow(row, columns));
    this.receivePage(columns.length > 0 ? rows : [], response);
  }

  protected override fetchPage(): void {
    // Deferred, because a run that can't be sent fails right away, before the list has begun to wait for the response.
    queueMicrotask(this.runForNextPage);
  }
}
