import type { DeviceCallback } from '../HostLibrary';

/** The operation isn't available on this device. */
export const NOT_SUPPORTED = '0';

/** Hands the outcome to a callback. A failure inside the callback itself is no failure of the operation. */
export function answerWith<T>(outcome: Promise<T>, callback: DeviceCallback<T>): void {
  outcome.then(
    (value) => callback.success(value),
    (error) => callback.error(error),
  );
}
