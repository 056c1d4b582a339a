import { getLayout } from '@/client/ui/MainLayout';
import { CompatibilityHelper } from '@/client/utils/compatibility/CompatibilityHelper';
import { DeviceHelper } from '@/client/utils/device/DeviceHelper';
import { noteFailure } from '@/client/utils/failureNotes';
import { shell } from '@/client/utils/shell';
import { Turn } from '@/client/utils/Turn';
import { ConfirmPopup } from '@/client/widgets/popups/ConfirmPopup';
import { ask } from '@/rest/ask';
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
  readonly prefilled: PrefilledParameters | null;
  /** For a page that isn't seen, on which the user must not be left. Of a failure the page learns by itself. */
  readonly onStay?: (() => void) | undefined;
}

/** The operations that are being scanned for or are unanswered, each with its context. */
const running = new Set<string>();
const question = new Turn();

const keyOf = ({ operation, contextId }: Launch) => `${operation.id} ${contextId}`;

/** Asks the operation's question, scans its code, runs it and tells the outcome, on whatever page stands. */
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
  // The page behind the question is unseen, so the question can't be closed without an answer.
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

/** Null when it was cancelled, or has failed and said so. */
export function scan(): Promise<string | null> {
  return new Promise((resolve) => DeviceHelper.scanQrCode(resolve, () => resolve(null)));
}

/** Who has gone on meanwhile learns the outcome too, but is led nowhere. */
async function send(launch: Launch, scannedQrCode: string | null): Promise<void> {
  const layout = getLayout();
  const page = layout.mainPanel.currentPage;
  const isLate = () => !page || !layout.isTurnOf(page);
  const body = { formParameters: Object.fromEntries(launch.prefilled ?? []), scannedQrCode };
  shell().notices.hideNotice();
  // The loading bar goes with the page, the outcome doesn't.
  const bar = new Turn();
  bar.wait(neverSettles(), true);
  const result = await ask(run, { ...launch, body })
    .finally(() => bar.renew())
    .catch((error: unknown) => {
      throw noteFailure(error, { isLate: isLate() });
    });
  if (isLate()) {
    showRunResult(result, shell().navigation.switching);
    return;
  }
  navigateAfterRun(result, (navigates) => {
    showRunResult(result, navigates);
    if (!navigates) launch.onStay?.();
  });
}
