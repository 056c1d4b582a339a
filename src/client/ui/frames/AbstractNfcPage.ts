import { host } from '@/host/HostLibrary';
import { Page } from '../Page';

/** A page that listens for cards, and stops listening when the user leaves it. */
export abstract class AbstractNfcPage extends Page {
  override leave(next: Page): void {
    host.removeTagDiscovered();
    super.leave(next);
  }
}
