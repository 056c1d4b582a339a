import { getLayout } from '@/client/ui/MainLayout';
import { CompatibilityHelper } from '@/client/utils/compatibility/CompatibilityHelper';
import { noteFailure } from '@/client/utils/failureNotes';
import { shell } from '@/client/utils/shell';
import { Turn } from '@/client/utils/Turn';
import { ConfirmPopup } from '@/client/widgets/popups/ConfirmPopup';
import type { OperationScopeEnum } from '@/rest/model/enums';
import type { CustomOperation } from '@/rest/model/operations/CustomOperation';
import { isBlank } from '@/utils/MobileUtils';
import { loadDataForRun, type PrefilledParameters } from './operationRequests';
import { runOnPage, scanOnPage } from './runOnPage';
import { navigateAfterRun, showRunResult } from './runResults';

interface Launch {
  readonly operation: CustomOperation;
  readonly scope: OperationScopeEnum;
  readonly contextId: string;
  readonly prefilled: PrefilledParameters | null;
  /**
   * Called when the run is cancelled or ends without opening another page. A page that only starts the run, and shows
   * nothing itself, then closes. After an error, its `Page.onStay` does that.
   */
  readonly onStay?: (() => void) | undefined;
}

const question = new Turn();

/** Runs an operation on the current page: asks for confirmation, scans a QR code if needed, and shows the outcome. */
export function runWithoutPage(launch: Launch): void {
  const start = () => void send(launch);
  CompatibilityHelper.confirmWithText(
    launch.operation,
    async (receive) => {
      const request = { ...launch, operation: launch.operation.id ?? '' };
      receive(await question.renew().load(loadDataForRun, request, { progress: true }));
    },
    (text) => (text === null || isBlank(text) ? start() : askQuestion(text, start, launch.onStay)),
  );
}

function askQuestion(message: string, onConfirm: () => void, onCancel?: () => void): void {
  if (!onCancel) {
    shell().notices.confirm(message, onConfirm);
    return;
  }
  // The page behind this popup is invisible and closes only after an answer. So the popup can't be closed without one.
  const popup = new ConfirmPopup({ message, onConfirm, onCancel });
  popup.closesOnBack = false;
  popup.closesOnOutsideClick = false;
  popup.setVisible(true);
}

async function send({ prefilled, onStay, ...launch }: Launch): Promise<void> {
  const page = getLayout().mainPanel.currentPage;
  if (!page) return;
  shell().notices.hideNotice();
  const needsCode = launch.operation.submitWithQrCodeScan;
  const scannedQrCode = needsCode ? await scanOnPage(page) : null;
  if (needsCode && scannedQrCode === null) {
    onStay?.();
    return;
  }
  const body = { formParameters: Object.fromEntries(prefilled ?? []), scannedQrCode };
  const result = await runOnPage(page, { ...launch, body }).catch((error: unknown) => {
    // A notice is enough: the page itself has nothing to do with the operation.
    throw noteFailure(error, { title: launch.operation.label, warn: undefined });
  });
  navigateAfterRun(result, (navigates) => {
    // If the browser blocks a site, the next page offers it.
    if (navigates) shell().notices.deferToNextPage().showInfo('');
    showRunResult(result, navigates);
    if (!navigates) onStay?.();
  });
}
