import { host } from '@/host/HostLibrary';
import { Page } from '../Page';

/** A page that listens for cards: one that is held to the phone after the page was left isn't read for it. */
export abstract class AbstractNfcPage extends Page {
  override leave(next: Page): void {
    host.removeTagDiscovered();
    super.leave(next);
  }
}
