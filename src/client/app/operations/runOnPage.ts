import type { Page } from '@/client/ui/Page';
import { DeviceHelper } from '@/client/utils/device/DeviceHelper';
import type { Turn } from '@/client/utils/Turn';
import type { CustomOperation } from '@/rest/model/operations/CustomOperation';
import { mayAct, type RunRequest, type RunResult, run } from './operationRequests';

/** Scans the QR code that the operation may need. Null when the scan was cancelled, or has failed and shown its error. */
export async function scanFor(page: Page, operation: CustomOperation) {
  if (!operation.submitWithQrCodeScan) return { scannedQrCode: null };
  const scannedQrCode = await page.loadForWrite(scan, {});
  return scannedQrCode === null ? null : { scannedQrCode };
}

/** @param reader sends what only finds something, such as further rows */
export function runOnPage(
  page: Page,
  request: RunRequest,
  progress = true,
  reader: Pick<Turn, 'load'> = page,
): Promise<RunResult> {
  return mayAct(request.operation, request.body)
    ? // Only the administration knows what the operation does, and so where the user can check.
      page.write(run, request, { progress, checkAt: null })
    : reader.load(run, request, { progress });
}

function scan(): Promise<string | null> {
  return new Promise((resolve) => DeviceHelper.scanQrCode(resolve, () => resolve(null)));
}
