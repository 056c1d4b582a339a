/*
 * Runs the same errands against servers of several older versions, to find requests that such a
 * server would refuse. Each form is opened from the home page, filled in by `visit` and sent, and
 * both the answer and the page must be free of errors. The broker's test goes through initializing
 * and personalizing a card in one sitting, as the second needs the first.
 */
import { describe, expect, test } from 'vitest';
import { journey } from './journey';
import { ERRANDS, getSendButton } from './journey/errands';
import { visit } from './journey/tour';

const { start } = journey();

describe.each(['4.10', '4.13', '4.15'])('a %s server', { timeout: 240_000 }, (version) => {
  test.each(['demo', 'shop'] as const)('accepts the forms that %s fills in', async (as) => {
    const app = await start({ as, version });
    for (const errand of ERRANDS[as]) {
      // An errand newer than the server is skipped, not failed.
      if (errand.since && app.server.bank.isOlderThan(errand.since)) continue;
      await app.open('HOME');
      await visit(app, errand);
      // Waiting starts together with the tap, so that a quick answer isn't missed. Loading data
      // uses GET, so the first other request is the form's.
      const [answer] = await Promise.all([
        app.page.waitForResponse((one) => one.request().method() !== 'GET'),
        app.tap(getSendButton(app, errand)),
      ]);
      expect(answer.ok(), `${errand.anchor}: ${answer.url()}`).toBe(true);
      // A hidden bar never becomes visible, so the wait is for its presence in the page.
      await app.page.locator('.progressBarContainer.progressBarHidden').waitFor({ state: 'attached' });
      await app.until();
      expect(await app.page.locator('.errorNotification:visible').allInnerTexts(), errand.anchor).toEqual([]);
    }
  });

  test('finds a member, and lets a broker give them a card', async () => {
    const app = await start({ as: 'broker', phone: 'android', version });
    await app.tap('Manage NFC cards');
    await app.tap(/^Initialize\s*Prepare/);
    await app.holdCard('blank');
    await app.seeNotice('initialized successfully');
    await app.tap(/^Personalize/);
    await app.tap('Ben Okafor');
    await app.until('NFC_PERSONALIZE');
    await app.holdCard('blank');
    await app.content.locator('input[type=password]').fill('1234');
    await app.tap('Confirm');
    await app.tap('Go to user profile');
    await app.until('USER_PROFILE');
    await app.see('Ben Okafor');
  });
});
