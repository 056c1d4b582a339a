import { MenuPage } from '@/client/ui/frames/MenuPage';
import type { MenuEntry } from '@/client/widgets/lists/MenuList';
import { SecurityActions } from './SecurityActions';

/** The menu of the security settings. If it has only one entry, the menu of all settings shows that entry instead. */
export class SecuritySettingsPage extends MenuPage {
  protected override readonly title = 'CONFIGURATION.securityPasswordsHeading';

  protected override async getEntries(): Promise<MenuEntry[]> {
    const security = new SecurityActions(this);
    return [...security.getDeviceEntries(), ...(await security.loadPasswordEntries())];
  }
}
