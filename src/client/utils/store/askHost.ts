import type { DeviceCallback } from '@/host/HostLibrary';

/** Makes a promise of a call to a host function. */
export function askHost<T = string>(ask: (callback: DeviceCallback<T>) => void): Promise<T> {
  return new Promise((success, error) => ask({ success, error }));
}
