import type { Locator } from 'playwright-core';
import type * as Core from '@/client/main';
import type { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import type { App } from './App';

declare const core: typeof Core;

type Preparation = (app: App, username: string) => Promise<unknown>;

/** What is entered on the pages between the start and the home page. */
const PREPARATIONS: Partial<Record<MobilePageAnchor, Preparation>> = {
  async LOGIN(app, username) {
    const { content, server } = app;
    // A user who has set a PIN in an earlier try is asked for the PIN first.
    if (await content.locator('#usePassword').isVisible()) await app.tap(content.locator('#usePassword'));
    for (const [input, text] of [
      ['.principalInput input', username],
      ['.passwordWithEye', server.bank.members.get(username).password],
    ] as const) {
      if (await content.locator(input).isVisible()) await content.locator(input).fill(text);
    }
  },
  async PENDING_AGREEMENTS(app) {
    const boxes = app.content.getByRole('checkbox', { checked: false });
    while ((await boxes.count()) > 0) await app.tap(boxes.first());
    // Log out and begin again if the list has come without its agreements.
    if ((await app.content.getByRole('checkbox').count()) === 0) await app.press('Logout', 'Yes');
  },
  async CHANGE_EXPIRED_PASSWORD(app, username) {
    const boxes = await app.content.locator('input[type=password]').all();
    for (const box of boxes) await box.fill('secret');
    // Log out and begin again if the page has no fields, or if the password was changed but the response was lost.
    const { expiredPassword } = app.server.bank.members.get(username);
    if (boxes.length === 0 || !expiredPassword) await app.press('Logout', 'Yes');
  },
  async PIN_CONFIGURATION(app) {
    const password = app.content.locator('.passwordWithEye');
    if (await password.isVisible()) await password.fill('1234');
    else if (await app.button('2').and(app.page.locator(':enabled')).isVisible()) await app.press(...'2580');
  },
  async TRUSTED_DEVICE_ACTIVATION(app) {
    const code = app.field('Confirmation code');
    if (await code.isVisible()) {
      // A failed try may have used the code up.
      if ((await app.notice.count()) > 0) {
        await app.tap('Resend code');
        await app.seeNotice('was sent successfully');
      }
      await code.fill(app.server.bank.outbox.lastCode());
    }
    // Log out and begin again if the page offers neither SMS nor e-mail to send the code.
    else if (await app.text(/No options available|you cannot receive a code/).isVisible())
      await app.press('Logout', 'Yes');
  },
};

/** Fills in what the page on screen asks for, and returns the button that leads on. */
export async function prepareNextStep(app: App, username: string): Promise<Locator> {
  const anchor = await app.page.evaluate(() => core.shell().navigation.getCurrentAnchor());
  if (anchor) await PREPARATIONS[anchor]?.(app, username);
  return app.page.locator('#mainContent .actionPanel:not(.menuList) button:visible').first();
}
