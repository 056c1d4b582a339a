/*
 * Hands a subject, message and link to the sharing plugin and answers with an empty text, or with
 * the plugin's reason if it fails. Without a phone or the plugin, the answer is error 800.
 */
import type { DeviceCallback } from '../HostLibrary';
import { state } from '../state';

interface SharingPlugin {
  shareWithOptions(options: object, done: () => void, failed: (reason: unknown) => void): void;
}

const shell = globalThis as unknown as { readonly plugins?: { readonly socialsharing?: SharingPlugin } };

const UNSUPPORTED_SHARE = '800';

export function shareUrl(subject: string, message: string, url: string, callback: DeviceCallback): void {
  const sharing = state.isMobile ? shell.plugins?.socialsharing : undefined;
  if (!sharing) callback.error(UNSUPPORTED_SHARE);
  else {
    sharing.shareWithOptions(
      { message, subject, url },
      () => callback.success(''),
      (reason) => callback.error(reason),
    );
  }
}
