import { MenuPage } from '@/client/ui/frames/MenuPage';
import { message } from '@/client/utils/text/TranslationHelper';
import type { MenuEntry } from '@/client/widgets/lists/MenuList';
import { SecurityActions } from './SecurityActions';

/** The menu of the security settings. A single entry is shown in the menu of all settings instead. */
export class SecuritySettingsPage extends MenuPage {
  override getTitle(): string {
    return message('CONFIGURATION.securityPasswordsHeading');
  }

  protected override async getEntries(): Promise<MenuEntry[]> {
    const security = new SecurityActions(this);
    return [...security.getDeviceEntries(), ...(await security.loadPasswordEntries())];
  }
}
