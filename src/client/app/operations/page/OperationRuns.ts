import { BuiltinExportFormat } from '@/client/model/files/BuiltinExportFormat';
import type { Page } from '@/client/ui/Page';
import { Visit } from '@/client/utils/Visit';
import { isOlderThan } from '@/rest/isOlderThan';
import { OperationResultTypeEnum } from '@/rest/model/enums';
import { LoadMode } from '@/rest/restHooks';
import { type RunBody, type RunRequest, type RunResult, run } from '../operationRequests';
import { getLateNotice } from '../runResults';
import { scan } from '../runWithoutPage';
import type { RunInput } from './OperationForm';
import type { OperationView } from './OperationView';

/** Runs the operation of a page, one request at a time, and keeps the last input to load more rows or to export. */
export class OperationRuns {
  isRunning = false;
  /** The input of the last run. It may contain a credential, so `forget` clears it. */
  private last: RunInput | null = null;

  constructor(
    private readonly page: Page,
    private readonly target: Omit<RunRequest, keyof RunInput>,
    private readonly view: OperationView,
  ) {}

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
    let result: RunResult | null = null;
    try {
      if (input && !this.isRunning) result = await this.scanAndSend(format, input);
      return result;
    } finally {
      const bringsRows = result?.resultType === OperationResultTypeEnum.RESULT_PAGE;
      if (format === BuiltinExportFormat.PAGE && !bringsRows) list.handlePageFailure();
    }
  }

  private async scanAndSend(format: BuiltinExportFormat | null, input: RunInput): Promise<RunResult | null> {
    this.isRunning = true;
    try {
      const needsCode = this.target.operation.submitWithQrCodeScan;
      const visit = Visit.current;
      const code = needsCode ? await scan() : null;
      // The user may have left the page while the scanner was open, and may even be back.
      const isSent = (!needsCode || code !== null) && Visit.current === visit && this.page.canWrite();
      return isSent ? await this.sendRun(format, input, code) : null;
    } finally {
      this.isRunning = false;
    }
  }

  private async sendRun(
    format: BuiltinExportFormat | null,
    input: RunInput,
    scannedQrCode: string | null,
  ): Promise<RunResult> {
    const { list } = this.view;
    const isPaged = this.target.operation.resultType === OperationResultTypeEnum.RESULT_PAGE;
    const isNextPage = format === BuiltinExportFormat.PAGE;
    if (format === null) list.clear();
    const paging = isPaged && (format === null || isNextPage) ? list.getNextPage() : {};
    this.last = { file: input.file, body: { ...input.body, ...paging } };

    const body = { ...this.last.body, ...describeFormat(format), scannedQrCode };
    return this.page.write(
      run,
      { ...this.target, file: input.file, body },
      {
        // While more rows load, the list shows a loading indicator of its own.
        progress: format === null && scannedQrCode !== null ? LoadMode.SIMPLE : !isNextPage,
        lateNotice: isPaged ? null : getLateNotice,
        // Only the administration knows what the operation does.
        checkAt: null,
      },
    );
  }
}

function describeFormat(format: BuiltinExportFormat | null): Pick<RunBody, 'pageContext' | 'exportFormat'> {
  if (format === null) return {};
  if (isOlderThan(15, 0)) return { pageContext: format };
  return format === BuiltinExportFormat.PAGE ? {} : { exportFormat: format };
}
