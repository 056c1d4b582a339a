/*
 * Ends the application and asks for the display's metrics, each by the means that the platform
 * offers.
 */
import { leaveApplication } from '../browserBack';
import type { DeviceCallback, DeviceInformation } from '../HostLibrary';
import { isAndroid } from '../platform';
import { state } from '../state';

/** Cordova offers `exitApp` in only one of these two places, depending on its version. */
const shell = globalThis as unknown as {
  readonly navigator: { readonly app?: { exitApp(): void } };
  readonly device?: DeviceInformation & { exitApp?(): void };
};

/**
 * A browser page is left through `leaveApplication`. On a phone, `navigator.app` goes first, and
 * nothing happens if neither place has the function.
 */
export function exitApp(): void {
  if (!state.isMobile) leaveApplication();
  else if (shell.navigator.app) shell.navigator.app.exitApp();
  else shell.device?.exitApp?.();
}

export function getDisplayMetrics(callback: DeviceCallback<unknown>): void {
  if (isAndroid()) state.mobilePlugin?.displayMetrics(callback);
  else callback.error('Can not get display metrics.');
}
