import { host } from '@/host/HostLibrary';
import type { Page } from './Page';
import { runningWrites } from './runningWrites';

/**
 * For a missing script: reloads the application if another build has replaced it, and otherwise tells the error. In a
 * phone, the scripts come with the application.
 */
export function reloadIfReplaced(page: Page | null, tell: () => void): void {
  // The user must first see the outcome of each write.
  const isBusy = () => runningWrites.count > 0 || page?.hasJustSaved() === true;
  if (host.isMobile) tell();
  else void host.reloadIfReplaced(tell, isBusy);
}
