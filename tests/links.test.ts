/*
 * Opens the application through links, from outside or from within its content, and checks which
 * of them it obeys, refuses or keeps for later. For the identity provider, `visitProvider` fetches
 * the link that leads back without opening it. A test can therefore restart the application, log
 * in someone else or move the clock before it hands the link over.
 */
import { expect, it } from 'vitest';
import type * as Core from '@/client/main';
import { HomePages } from '../demo/server/features/home';
import { type App, journey } from './journey';
import { holdAnswer } from './journey/paying';

declare const core: typeof Core;

const { start, demonstrate } = journey();

it('asks for the password before it sets a PIN, whatever a link claims', async () => {
  const app = await start({ as: 'demo' });
  await app.followLink('tesmar://pinConfiguration?wizard=true');
  await app.until('PIN_CONFIGURATION');
  // The PIN is typed twice, digit by digit. Even then the password is asked for, and no PIN has
  // been sent to the server.
  await app.press(...'0258', 'Next', ...'0258', 'Next');
  await app.field('Password').waitFor();
  expect(app.sent('POST /device-pins')).toEqual([]);
});

it('refuses a link without a required option, or with an unknown one', async () => {
  const app = await start({ as: 'demo' });
  // The first link lacks its scope; others carry a value that isn't known, such as `direction=up`.
  for (const link of [
    'runOperation?id=5',
    'runOperation?id=5&scope=all',
    'runWizard?id=marketStall&scope=all',
    'runWizard?id=award&scope=USER',
    'paymentUserSelect?paymentMode=free',
    'paymentPrincipalSelect?paymentMode=free',
    'makePayment?id=5&paymentMode=free',
    'browseAdCategories?kind=free',
    'paymentRequestSearch?direction=up',
    'voucherSearch?voucherStatus=free',
  ]) {
    await app.followLink(`tesmar://${link}`);
    await expect
      .poll(() => app.notice.allInnerTexts(), { message: link })
      .toEqual([expect.stringMatching('not available')]);
    // Without this, the notice of one link could pass for that of the next.
    await app.page.evaluate(() => core.shell().notices.hideNotice());
  }
});

it("trusts a link in the administration's content like one of the application's own", async () => {
  const server = await demonstrate();
  const content = '<a href="tesmar://INFORMATION"><b>Read on</b></a>';
  server.bank.use(HomePages).pages.push({ page: { id: '79', name: 'News' }, content });
  const app = await start({ server, as: 'demo', phone: 'android' });
  await app.tap('News');
  await app.tap('Read on');
  await app.until('INFORMATION');
  // The link must be followed within the application and not be passed on to the phone.
  expect(await app.phoneCalls('_system')).toBe('[]');
});

/** Taps an account on the identity provider's site, and returns the link that then leads back. */
async function visitProvider(app: App): Promise<string> {
  const site = await app.goOutside(/^Continue with/);
  await site.waitForLoadState();
  // The body of the answer is the link itself. It is only returned, so the application knows
  // nothing of it yet.
  const link = await (await fetch(`${site.url()}?choice=0`, { method: 'POST' })).text();
  await site.close();
  return link;
}

it.each(['before', 'during'])(
  'logs in a new user whose application was closed at the identity provider, by a link that comes %s the start',
  async (time) => {
    const app = await start({ phone: 'android' });
    await app.tap('Continue to login');
    const link = await visitProvider(app);
    if (time === 'before') {
      // Stored ahead of the restart, the link is already there when the application starts.
      await app.page.evaluate((value) => localStorage.setItem('customUrlScheme', value), link);
      await app.restart();
    } else {
      await app.restart();
      // Holding this answer stops the start halfway, so that the link arrives while general data
      // is still loading.
      const answer = await holdAnswer(app, /data-for-guest/);
      await app.beginToOpen('LOAD_GENERAL_DATA');
      await app.openLink(link);
      answer.deliver();
    }
    await expect
      .poll(() => app.page.evaluate(() => core.Configuration.getAuth()?.user?.display))
      .toMatch('Dana');
  },
);

it('accepts no link back from a provider after another login, nor after half an hour', async () => {
  const app = await start({ phone: 'android' });
  await app.openLogin();
  const forged = await visitProvider(app);
  await app.logIn('ben');
  await app.openLogin();
  await app.requests();
  await app.followLink(forged);
  await app.seeNotice('unexpected error');

  await visitProvider(app);
  // Puts the page's clock 31 minutes ahead, just past the half hour, and lets it stand still
  // there.
  await app.page.evaluate(() => {
    const now = Date.now() + 31 * 60_000;
    Date.now = () => now;
  });
  await app.followLink(forged);
  await app.seeNotice('unexpected error');
  expect(await app.requests()).not.toContain('GET /auth');
});

it('goes on with a registration wizard after the application was closed at the provider', async () => {
  const server = await demonstrate();
  server.settings.registrationWizard = true;
  const app = await start({ server, phone: 'android' });
  await app.openLogin();
  await app.tap('Register new user');
  await app.tap(/^Members/);
  const link = await visitProvider(app);
  await app.restart();
  // Set only after the restart, so that the fault meets the wizard's requests that the link brings
  // about. `Retry` must then lead back to the step with the provider.
  app.server.faults.add({ path: '/wizard-executions/', drop: true });
  await app.openLink(link);
  await app.seeNotice('Dana Demmer is a member already.');
  await app.tap('Retry');
  await app.button(/^Continue with/).waitFor();
});

it("opens the payment that the next member scanned, though a message's link still waits for the last one", async () => {
  const app = await start({ as: 'demo' });
  const dana = app.server.bank.members.get('demo').id;
  await app.openLogin();
  // The second argument ties the link to Dana. When Ben logs in instead, the payment he scanned
  // must open, and not her accounts.
  await app.page.evaluate(`doHandleOpenURL('tesmar://accounts', '${dana}')`);
  await app.open('QUICK_PAYMENT', { url: 'https://bank.example/pay?to=shop&amount=3' });
  await app.submitLogin('ben');
  await app.until('CONFIRM_PAYMENT');
});
