import type { ContextAction } from '@/rest/model/errors/ContextAction';
import { PlatformResponseCallback } from '@/rest/PlatformResponseCallback';
import type { ResponseCallback } from '@/rest/ResponseCallback';

/**
 * Waits for the answer of a device call: `await askDevice(DeviceHelper.isCardPersonalized)`. A failure is thrown as a
 * `PlatformException`, whose text the context chooses.
 */
export function askDevice<T = string>(
  call: (callback: ResponseCallback<T>) => void,
  context: ContextAction | null = null,
): Promise<T> {
  return new Promise((onSuccess, reject) =>
    call({
      onSuccess,
      onFailure: (error) => reject(PlatformResponseCallback.createException(error, context)),
    }),
  );
}

export function succeeds(outcome: Promise<unknown>): Promise<boolean> {
  return outcome.then(
    () => true,
    () => false,
  );
}
