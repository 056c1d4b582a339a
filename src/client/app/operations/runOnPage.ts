import type { Page } from '@/client/ui/Page';
import { DeviceHelper } from '@/client/utils/device/DeviceHelper';
import type { Turn } from '@/client/utils/Turn';
import { mayAct, type RunRequest, type RunResult, run } from './operationRequests';

/** Null when the scan was cancelled, or has failed and shown its error. */
export function scanOnPage(page: Page): Promise<string | null> {
  const scan = () =>
    new Promise<string | null>((resolve) => DeviceHelper.scanQrCode(resolve, () => resolve(null)));
  return page.loadForWrite(scan, {});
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
