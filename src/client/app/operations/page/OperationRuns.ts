import { BuiltinExportFormat } from '@/client/model/files/BuiltinExportFormat';
import type { Page } from '@/client/ui/Page';
import type { Turn } from '@/client/utils/Turn';
import { isOlderThan } from '@/rest/isOlderThan';
import { OperationResultTypeEnum } from '@/rest/model/enums';
import type { RunBody, RunRequest, RunResult } from '../operationRequests';
import { runOnPage, scanOnPage } from '../runOnPage';
import type { RunInput } from './OperationForm';
import type { OperationView } from './OperationView';

/** Runs the operation of a page, one request at a time, and keeps the last input to load more rows or to export. */
export class OperationRuns {
  private readonly turn: Turn;
  /** The input of the last run. It may contain a credential, so `forget` clears it. */
  private last: RunInput | null = null;

  constructor(
    private readonly page: Page,
    private readonly target: Omit<RunRequest, keyof RunInput>,
    private readonly view: OperationView,
  ) {
    this.turn = page.createTurn();
  }

  get hasRun(): boolean {
    return this.last !== null;
  }

  forget(): void {
    this.last = null;
  }

  /**
   * Returns null when nothing was sent, for example because another request is in progress or the scan was cancelled.
   * @param format null runs the operation anew, `PAGE` loads more rows, and a file format exports the result
   * @param input by default that of the last run
   */
  async send(format: BuiltinExportFormat | null, input = this.last): Promise<RunResult | null> {
    const { list } = this.view;
    const isNextPage = format === BuiltinExportFormat.PAGE;
    let result: RunResult | null = null;
    try {
      if (!input || this.turn.isRunning) return null;
      const { submitWithQrCodeScan, resultType } = this.target.operation;
      const scannedQrCode = submitWithQrCodeScan ? await scanOnPage(this.page) : null;
      if (submitWithQrCodeScan && scannedQrCode === null) return null;
      if (format === null) list.clear();
      const isPaged = resultType === OperationResultTypeEnum.RESULT_PAGE;
      const paging = isPaged && (format === null || isNextPage) ? list.getNextPage() : {};
      this.last = { file: input.file, body: { ...input.body, ...paging } };
      const body = { ...this.last.body, ...describeFormat(format), scannedQrCode };
      // While more rows load, the list shows a loading indicator of its own.
      result = await runOnPage(this.page, { ...this.target, file: input.file, body }, !isNextPage, this.turn);
      return result;
    } finally {
      if (isNextPage && result?.resultType !== OperationResultTypeEnum.RESULT_PAGE) list.handlePageFailure();
    }
  }
}

function describeFormat(format: BuiltinExportFormat | null): Pick<RunBody, 'pageContext' | 'exportFormat'> {
  if (format === null) return {};
  if (isOlderThan(15, 0)) return { pageContext: format };
  return format === BuiltinExportFormat.PAGE ? {} : { exportFormat: format };
}
