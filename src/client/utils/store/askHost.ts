import type { DeviceCallback } from '@/host/HostLibrary';

/** Calls a host function that takes callbacks, and returns a promise for its result. */
export function askHost<T = string>(ask: (callback: DeviceCallback<T>) => void): Promise<T> {
  return new Promise((success, error) => ask({ success, error }));
}
