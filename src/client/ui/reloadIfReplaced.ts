import { host } from '@/host/HostLibrary';
import type { Page } from './Page';

/**
 * For a missing script: reloads the application if a newer build has replaced its scripts, and otherwise tells the
 * error. In a phone, the scripts come with the application.
 */
export function reloadIfReplaced(page: Page | null, tell: () => void): void {
  // After a write the user must first see its outcome.
  if (host.isMobile || page?.hasJustSaved()) tell();
  else host.loadScript('mobile/newest.nocache.js', undefined, () => host.isReloading || tell());
}
