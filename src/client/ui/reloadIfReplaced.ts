import { host } from '@/host/HostLibrary';
import type { Page } from './Page';
import { runningWrites } from './runningWrites';

/**
 * For a missing script: reloads the application if a newer build has replaced its scripts, and otherwise tells the
 * error. In a phone, the scripts come with the application.
 */
export function reloadIfReplaced(page: Page | null, tell: () => void): void {
  // The user must first see the outcome of each write.
  if (host.isMobile || runningWrites.count > 0 || page?.hasJustSaved()) tell();
  else host.loadScript('mobile/newest.nocache.js', undefined, () => host.isReloading || tell());
}
