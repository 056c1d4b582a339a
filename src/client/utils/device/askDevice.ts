import type { ContextAction } from '@/rest/model/errors/ContextAction';
import { PlatformResponseCallback } from '@/rest/PlatformResponseCallback';
import type { ResponseCallback } from '@/rest/ResponseCallback';

/**
 * Makes a promise of a device call: `await askDevice(DeviceHelper.isCardPersonalized)`. An error is thrown as a
 * `PlatformException`, whose message depends on the context.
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
