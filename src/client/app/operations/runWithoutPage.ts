import { getLayout } from '@/client/ui/MainLayout';
import { getLateNotices } from '@/client/ui/notices/getLateNotices';
import { CompatibilityHelper } from '@/client/utils/compatibility/CompatibilityHelper';
import { DeviceHelper } from '@/client/utils/device/DeviceHelper';
import { noteFailure } from '@/client/utils/failureNotes';
import { Subject } from '@/client/utils/Subject';
import { shell } from '@/client/utils/shell';
import { Actor } from '@/client/utils/store/Actor';
import { Turn } from '@/client/utils/Turn';
import { ConfirmPopup } from '@/client/widgets/popups/ConfirmPopup';
import type { OperationScopeEnum } from '@/rest/model/enums';
import type { CustomOperation } from '@/rest/model/operations/CustomOperation';
import { isBlank } from '@/utils/MobileUtils';
import { neverSettles } from '@/utils/neverSettles';
import { loadDataForRun, type PrefilledParameters, run } from './operationRequests';
import { navigateAfterRun, showRunResult } from './runResults';

interface Launch {
  readonly operation: CustomOperation;
  readonly scope: OperationScopeEnum;
  readonly contextId: string;
  /** For whom it runs; empty for the user. */
  readonly memberName: string;
  readonly prefilled: PrefilledParameters | null;
  /**
   * Called when the run is cancelled or ends without opening another page. A page that only starts the run, and shows
   * nothing itself, then closes. After an error, its `Page.onStay` does that.
   */
  readonly onStay?: (() => void) | undefined;
}

/** The operations in progress, from the scan of a QR code to the response, each with its user and context. */
const running = new Set<string>();
const question = new Turn();

const keyOf = ({ operation, contextId }: Launch) => `${Actor.current.userId} ${operation.id} ${contextId}`;

/** Runs an operation on the current page: asks for confirmation, scans a QR code if needed, and shows the outcome. */
export function runWithoutPage(launch: Launch): void {
  if (running.has(keyOf(launch))) return;
  const start = () => void runOnce(launch);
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

async function runOnce(launch: Launch): Promise<void> {
  const key = keyOf(launch);
  if (running.has(key)) return;
  running.add(key);
  try {
    const needsCode = launch.operation.submitWithQrCodeScan;
    const code = needsCode ? await scan() : null;
    if (!needsCode || code !== null) await send(launch, code);
    else launch.onStay?.();
  } finally {
    running.delete(key);
  }
}

/** Null when the scan was cancelled, or has failed and shown its error. */
export function scan(): Promise<string | null> {
  return new Promise((resolve) => DeviceHelper.scanQrCode(resolve, () => resolve(null)));
}

/**
 * Sends the request. If the user leaves the page before the response comes, its result is only shown as a notice. After
 * a logout it isn't shown at all: it was meant for that user.
 */
async function send(launch: Launch, scannedQrCode: string | null): Promise<void> {
  const layout = getLayout();
  const page = layout.mainPanel.currentPage;
  const isLate = () => !page || !layout.isTurnOf(page);
  const asker = Actor.current;
  const subject = new Subject(launch.memberName);
  const body = { formParameters: Object.fromEntries(launch.prefilled ?? []), scannedQrCode };
  shell().notices.hideNotice();
  // Leaving the page ends the loading bar, but not the request.
  const bar = new Turn();
  bar.wait(neverSettles(), true);
  const result = await run({ ...launch, body })
    .finally(() => bar.renew())
    .catch((error: unknown) => {
      if (asker.isHere()) throw noteFailure(error, { isLate: isLate(), subject });
    });
  if (!result || !asker.isHere()) return;
  if (isLate()) {
    showRunResult(result, false, getLateNotices(subject));
    return;
  }
  navigateAfterRun(result, (navigates) => {
    showRunResult(result, navigates);
    if (!navigates) launch.onStay?.();
  });
}
