/*
 * Runs the client on a pretended phone and checks how it works with the plugins for storage, push
 * messages, links, the camera, cards and printing. The tests steer the phone through the fields
 * and methods of `shell`, and look for the effect in the page through `app`, at the demo server,
 * or in what the shell has recorded. As the shell outlives `app.restart()`, anything that should
 * be true at launch is set before `start` or `restart`.
 */
import { expect, it } from 'vitest';
import { createWallet } from '../demo/phone/PretendCardReader';
import { HomePages } from '../demo/server/features/home';
import { pay } from '../demo/server/features/transactions/payments';
import { journey } from './journey';
import { accountOf, confirmWithPassword } from './journey/paying';
import { Shell } from './shell/Shell';

const { start, demonstrate } = journey();

it.each(['android', 'ios'] as const)('stores its data, and the secrets encrypted: %s', async (platform) => {
  const shell = new Shell(platform);
  const app = await start({ shell, as: 'demo' });
  expect(shell.splashScreen.isShown).toBe(false);
  await app.restart();
  expect(await app.page.locator('.loginForm').innerText()).toContain('Dana Demmer');

  await app.enterPointOfSale('shop-pos');
  await app.restart();
  await app.until('HOME');
  // Makes sure that there is content, because an empty text would pass the next check too.
  expect(shell.file.read('no-backup.txt')).toBeTruthy();
  // Without its first letter, the search text is also found where that letter is written
  // differently or cut off.
  expect(shell.file.read('no-backup.txt')).not.toContain('hop-pos');
});

it.each(['android', 'ios'] as const)(
  'starts and logs in without the permission to notify: %s',
  async (platform) => {
    const shell = new Shell(platform);
    shell.messaging.isAllowed = false;
    const app = await start({ shell, as: 'demo' });
    await app.until('HOME');
    // Comparing the texts rather than their count shows the unexpected notice when this fails.
    expect(await app.notice.allInnerTexts()).toEqual([]);
  },
);

it.each(['android', 'ios'] as const)(
  'sends the server the push token, and each new one: %s',
  async (platform) => {
    const shell = new Shell(platform);
    const app = await start({ shell, as: 'demo' });
    // A phone that knows its token before the login sends it with the login.
    const getTokens = () => [
      ...app.sent('POST /firebase/fcm-tokens'),
      app.lastQuery('/auth/session').fcmDeviceToken,
    ];
    await expect.poll(getTokens).toContain('first token');
    // Two changes in a row show that the page goes on listening after the first. `at(-1)` looks at
    // the newest request, so an earlier one can't satisfy the check.
    for (const token of ['second token', 'third token']) {
      shell.messaging.changeToken(token);
      await expect.poll(() => app.sent('PUT /firebase/fcm-tokens').at(-1)).toMatchObject({ newToken: token });
    }
    expect(shell.messaging.badge).toBe(0);

    shell.messaging.tap({ customUrl: 'tesmar://notifications' });
    await app.until('NOTIFICATIONS');
  },
);

it.each(['android', 'ios'] as const)(
  'opens the payment of a push message, once, also when it was asleep or closed: %s',
  async (platform) => {
    const shell = new Shell(platform);
    const app = await start({ shell, as: 'demo' });
    const { bank } = app.server;
    /** The message about a new payment of this amount. */
    const announce = (amount: string) => {
      // A real payment, so that the details page finds something to load. The amounts differ by a
      // cent, from 3.01 to 3.03, which tells the three messages apart on the page.
      const { transfer } = pay(bank, { from: accountOf(app, 'ben'), to: accountOf(app, 'demo'), amount });
      return {
        customUrl: `tesmar://notifications?notificationId=1&entityType=transfer&entityId=${transfer?.id}`,
        userId: bank.members.get('demo').id,
      };
    };
    shell.messaging.tap(announce('3.01'));
    await app.until('TRANSFER_DETAILS');
    await app.see(/3\.01/);
    await shell.application.pause();
    // Tapped between pause and resume, so the message reaches an application that is asleep.
    shell.messaging.tap(announce('3.02'));
    await shell.application.resume();
    await app.see(/3\.02/);

    // Must precede the restart, as this message is the one that launches the application. Its page
    // needs a member, so it opens after the login.
    shell.messaging.startBy(announce('3.03'));
    await app.restart();
    await app.logIn('demo');
    await app.until('TRANSFER_DETAILS');
    await app.see(/3\.03/);
    shell.messaging.tap({ customUrl: 'tesmar://documents' });
    await app.until('DOCUMENTS');
    // Messages that have been dealt with must not act again: after this restart the login ends on
    // the home page.
    await app.restart();
    await app.logIn('demo');
    await app.until('HOME');
  },
);

it('lets no other application that poses as a push message make the phone a trusted one', async () => {
  const shell = new Shell('android');
  const app = await start({ shell, as: 'demo' });
  shell.messaging.tap({ customUrl: 'tesmar://trustedDeviceActivation' });
  await app.seeNotice(/The page .* is not available/);
  await app.until('HOME');
  expect(app.server.bank.members.get('demo').trustedDevices.size).toBe(0);
  // The same route still opens another page, so the refusal above concerns the activation and not
  // push messages as a whole.
  shell.messaging.tap({ customUrl: 'tesmar://securitySettings' });
  await app.until('SECURITY_SETTINGS');
  await app.screenshot('securitySettings');
});

it.each([
  ['ios', 'in its browser'],
  ['android', 'in a frame'],
] as const)(
  'shows the sites of others on %s %s, and those of the bank in a frame',
  async (platform, place) => {
    const shell = new Shell(platform);
    const server = await demonstrate();
    // The same server under another host name, so the client takes it for a foreign site while the
    // content stays the same.
    const site = `${server.address.replace('localhost', '127.0.0.1')}/town/events`;
    server.bank.use(HomePages).pages.push({ page: { id: '79', name: 'Choir', externalUrl: site } });
    const app = await start({ shell, server, as: 'demo' });
    const events = app.page.frameLocator('iframe').getByText('This week in Riverside');
    await app.tap('Town events');
    await events.waitFor();
    // Leaves the first frame, or its text could satisfy the check for the second site.
    await app.open('HOME');
    await app.tap('Choir');
    if (place === 'in a frame') await events.waitFor();
    else {
      await expect.poll(() => shell.browser.opened).toEqual([site]);
      await app.until('HOME');
    }
  },
);

it('loads the notifications once although Android delivers a scan from before the start', async () => {
  const shell = new Shell('android');
  // Set before the start, so that the result of the scan is already waiting when the application
  // launches.
  shell.application.endBehind('BarcodeScanner', { text: '', cancelled: true });
  const app = await start({ shell, as: 'demo' });
  // Reading the requests empties their list, so a count covers those since the previous one. The
  // second 1 below is therefore a fresh load after the resume, not the first one counted again.
  const countReads = async () =>
    (await app.requests()).filter((request) => request === 'GET /notifications').length;
  await app.open('NOTIFICATIONS');
  expect(await countReads()).toBe(1);
  await shell.application.resume();
  await expect.poll(() => countReads()).toBe(1);
});

it('reads the card that starts a point of sale, however long the phone takes to report its text size', async () => {
  const shell = new Shell('android');
  const app = await start({ shell, pointOfSale: 'shop-pos' });
  // Set after the first start, which makes the phone a point of sale, so that the delay and the
  // card meet in the restart. The card must not get lost while the text size is outstanding.
  shell.mobilePlugin.textZoomDelay = 500;
  shell.nfc.startBy(createWallet().ben);
  await app.restart();
  await app.until('RECEIVE_PAYMENT');
});

it.each(['android', 'ios'] as const)(
  'uses all the services of the phone through their plugins: %s',
  async (platform) => {
    const shell = new Shell(platform);
    const app = await start({ shell });
    await app.openLogin();
    await app.tap(/^Continue with/);
    await expect.poll(() => shell.browser.opened.join()).toMatch(/^http/);

    await app.logIn('demo');
    await shell.links.open('tesmar://documents');
    await app.until('DOCUMENTS');
    await app.tap('Your membership application');
    await app.seeNotice('File saved');
    expect(shell.file.read('application.txt')).toBeTruthy();
    await app.tap('Proof of membership');
    // Fails once and then works, to show that an error leaves the button usable.
    shell.pdf.canRender = false;
    await app.tap('Print PDF');
    await app.seeNotice('error');
    shell.pdf.canRender = true;
    await app.tap('Print PDF');
    await app.seeNotice('File saved');
    // The spaces of the title become underscores in the file name, and `%PDF` is the signature
    // with which a PDF begins.
    expect(shell.file.read('Proof_of_membership.pdf')).toMatch(/^%PDF/);
    await app.back();
    await app.until('DOCUMENTS');

    await app.open('DIRECTORY');
    await app.tap('Filters');
    await app.tap('Find near me');
    // The position travels in the query, hence the text instead of a number. On Android it comes
    // from the browser, so both ways of finding it are covered.
    await expect.poll(() => app.lastQuery('/users/map')).toMatchObject({ latitude: '52.2535' });

    // Queued before the scan: the page must take both the payee and the amount from this address,
    // and the 7.50 is looked for again in what is shared at the end.
    shell.scanner.codes.push('https://bank.example/pay?to=ben&amount=7.50');
    await app.open('PAYMENTS');
    await app.tap(/^Scan/);
    await app.see('Ben Okafor');
    await confirmWithPassword(app);
    await app.until('PAYMENT_DETAILS');
    await app.tap('Share this payment');
    await expect.poll(() => JSON.stringify(shell.sharing.shared)).toContain('7.50');
  },
);

it('takes a picture on Android once the user allows the camera, and leaves no photo on the phone', async () => {
  const shell = new Shell('android');
  const app = await start({ shell, as: 'ben' });
  await app.open('MY_ADVERTISEMENTS');
  await app.tap('New');
  shell.camera.isAllowed = false;
  await app.tap('Take picture');
  await app.seeNotice('allow it in the settings');
  shell.camera.isAllowed = true;
  // Started before the tap and awaited after it: a quick response would be missed otherwise, and
  // awaiting it here would block the tap.
  const uploaded = app.page.waitForResponse((answer) => answer.url().includes('/images/temp'));
  await app.tap('Take picture');
  expect((await uploaded).status()).toBe(201);
  const photos = () => [...shell.file.files.keys()].filter((path) => path.endsWith('.jpg'));
  // Polled, because the photo may be deleted a moment after the upload is answered.
  await expect.poll(photos).toEqual([]);
});

it('reads a card, and prints on a printer that it has found', async () => {
  const shell = new Shell('android');
  const app = await start({ shell, pointOfSale: 'shop-pos' });
  await app.open('PRINT_SETTINGS');
  await app.press('No printer defined', 'Market stall printer', 'Confirm', 'Save settings');
  await app.seeNotice('Settings saved');
  await app.tap('Print test page');
  // Polled, as the tap doesn't wait for the printer; joining the lines finds the name wherever it
  // is printed.
  await expect.poll(() => shell.bluetooth.printer.lines.join()).toContain('Payer One');
});
