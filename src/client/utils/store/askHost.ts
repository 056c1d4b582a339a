import type { DeviceCallback } from '@/host/HostLibrary';

/** Waits for the answer of a host function. */
export function askHost<T = string>(ask: (callback: DeviceCallback<T>) => void): Promise<T> {
  return new Promise((success, error) => ask({ success, error }));
}
