import type { DeviceCallback } from '../HostLibrary';

/** The error code for an operation that isn't available on this device. */
export const NOT_SUPPORTED = '0';

/** Passes the outcome of an operation to its callback. An error thrown by `success` isn't passed to `error`. */
export function answerWith<T>(outcome: Promise<T>, callback: DeviceCallback<T>): void {
  outcome.then(
    (value) => callback.success(value),
    (error) => callback.error(error),
  );
}
