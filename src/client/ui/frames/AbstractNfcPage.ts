import { host } from '@/host/HostLibrary';
import { Page } from '../Page';

/** Base of the pages that listen for NFC cards. Stops the listening when the user leaves the page. */
export abstract class AbstractNfcPage extends Page {
  override leave(next: Page): void {
    host.removeTagDiscovered();
    super.leave(next);
  }
}
