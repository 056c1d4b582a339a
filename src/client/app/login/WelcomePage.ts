/*
 * Builds a page from the welcome content in the guest data and a panel of buttons. One button
 * opens the login; the other starts the registration, and is there only if canRegister finds a
 * group for guests. Going back from here leaves the app.
 */
import type { CustomLayout } from '@/client/ui/CustomLayout';
import { handleCustomUrl } from '@/client/ui/links/handleCustomUrl';
import { Page } from '@/client/ui/Page';
import { DeviceHelper } from '@/client/utils/device/DeviceHelper';
import { Configuration } from '@/client/utils/store/Configuration';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import { createBlock } from '@/client/widgets/core/parts';
import { createServerContent } from './createServerContent';
import { canRegister, startRegistration } from './startRegistration';

/** The administration's welcome text, which is the first page on a device without stored users. */
export class WelcomePage extends Page {
  protected override readonly title = () => '';

  override getCustomLayout(): CustomLayout {
    return { containerStyles: ['welcomePage'], topBarStyles: ['transparent'] };
  }

  protected override readonly onBack = DeviceHelper.exitApp;

  override onShown(): void {
    this.layout.topPanel.hideAll();
    // A link that opened the app is passed on as work for afterwards instead of being handled
    // right here.
    this.layout.sending.afterwards(handleCustomUrl);
  }

  /**
   * Without groups for registration, canRegister puts false in the place of the second button's
   * options.
   */
  protected override createWidget(): HTMLElement {
    return createBlock(
      '',
      createServerContent('customHeader', Configuration.getGuestData()?.welcomePage),
      new ActionPanel(
        {
          key: 'LOGIN.continueToLogin',
          onTap: () => this.navigation.open('LOGIN'),
        },
        canRegister() && { key: 'LOGIN.register', isSecondary: true, onTap: startRegistration },
      ),
    );
  }
}
