import { host } from '@/host/HostLibrary';
import type { Sending } from './Sending';

/**
 * For a missing script: reloads the application if another build has replaced it, and otherwise tells the error. In a
 * phone, the scripts come with the application.
 */
export function reloadIfReplaced(sending: Sending, tell: () => void): void {
  // The user must first see the outcome of each change.
  if (host.isMobile) tell();
  else void host.reloadIfReplaced(tell, () => sending.isUnderWay);
}
