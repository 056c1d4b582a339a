/*
 * Lets the services around the app fail, and checks that the user gets a notice where one is due
 * and can go on. Scripts and sites are made to fail by routes in the browser, plugins of the phone
 * by prepared answers, and the captcha image by a fault of the demonstration server. Where the app
 * waits for an answer that never comes, the clock of the page is moved forward instead of waiting.
 * The tests end with something that works again, such as another page that opens.
 */
import type { Route } from 'playwright-core';
import { expect, test } from 'vitest';
import { Captchas } from '../demo/server/features/confirmation/captchas';
import { type App, journey } from './journey';
import { type Stop, visit } from './journey/tour';

const { start, demonstrate } = journey();

/**
 * A list of advertisements, reached by a tap rather than directly. It is the page to return to
 * when its map fails.
 */
const AD_LIST: Stop = {
  anchor: 'AD_SEARCH',
  from: 'BROWSE_AD_CATEGORIES',
  steps: ['List all advertisements'],
};

/**
 * With the empty handler, the request stays open and only a time limit can end it. An empty script
 * loads without an error but defines nothing, so the load event alone doesn't mean success.
 */
const FAILURES = {
  'refuses at once': (route: Route) => route.abort(),
  'never answers': () => {},
  'sends no script': (route: Route) => route.fulfill({ body: '' }),
} as const;

test.each(Object.entries(FAILURES))('leaves a map whose service %s, and opens it later', async (_, fail) => {
  const app = await start({ as: 'ben' });
  const { page, notice } = app;
  const failToOpen = async (open: () => Promise<void>, former: 'HOME' | 'AD_SEARCH') => {
    await open();
    // Each poll moves the clock of the page on by 5 s, so the time limit for the silent service
    // passes quickly. Exactly one notice may be shown.
    await expect
      .poll(() => page.clock.runFor(5000).then(() => notice.allInnerTexts()))
      .toMatchObject([expect.stringContaining('There was an error loading the map')]);
    // The user must still be on the page from which the map was asked for.
    await app.until(former);
  };
  // Installed before the first map is opened, so that the timers of its loading obey this clock.
  await page.clock.install();
  await page.route('**/maps.js*', fail);
  await failToOpen(() => app.beginToOpen('DIRECTORY'), 'HOME');
  await visit(app, AD_LIST);
  await failToOpen(() => app.tap(/map/i), 'AD_SEARCH');
  // From here on the script loads. The map opens only if the app asks for it again after two
  // failures.
  await page.unroute('**/maps.js*');
  await app.tap(/map/i);
  await app.until('AD_MAP_SEARCH');
});

interface Use {
  readonly stop: Stop;
  readonly as?: string;
  readonly use: (app: App) => Promise<void>;
  /** The notice after the service has failed. */
  readonly notice: string;
}

const NO_POSITION = 'Your location could not be retrieved';
const NO_CODE = 'Could not read the barcode';

/**
 * Pairs of a plugin and a place that uses it. The same plugin may occur twice, as its callers
 * handle a failure on their own.
 */
const ON_PHONE: readonly (readonly [plugin: string, use: Use])[] = [
  [
    'geolocation.getCurrentPosition',
    { stop: { anchor: 'DIRECTORY' }, use: (app) => app.tap('Find near me'), notice: NO_POSITION },
  ],
  [
    'geolocation.getCurrentPosition',
    {
      stop: AD_LIST,
      async use(app) {
        // The address box may be hidden behind the filters, depending on the layout.
        if (!(await app.content.locator('.address').isVisible())) await app.tap('Filters');
        await app.choose(app.content.locator('.address'), 'Find near me');
      },
      notice: NO_POSITION,
    },
  ],
  ['barcodeScanner.scan', { stop: { anchor: 'HOME' }, use: (app) => app.tap(/^Scan/), notice: NO_CODE }],
  [
    'barcodeScanner.scan',
    { as: 'shop', stop: { anchor: 'REDEEM_VOUCHER' }, use: (app) => app.tap(/scan/i), notice: NO_CODE },
  ],
];

test.each(ON_PHONE)(
  'goes on when "%s" never answers, and when it fails (%#)',
  async (plugin, { stop, as = 'demo', use, notice }) => {
    const app = await start({ as, phone: 'android' });
    await visit(app, stop);
    await app.page.clock.install();
    // The plugin and its outcome travel as one string, which is split at the space:
    // "barcodeScanner.scan never" sets that answer to "never". Any other word becomes an error.
    const answerWith = (outcome: string) =>
      app.onPhone(({ answers }, value) => {
        const [name = '', answer] = value.split(' ');
        answers[name] = answer === 'never' ? answer : { error: 'broken' };
      }, `${plugin} ${outcome}`);
    await answerWith('never');
    await use(app);
    // Long enough for the app to give up on the silent plugin, in page time only.
    await app.page.clock.runFor(50_000);
    // A hidden element never becomes visible, so the wait is for its being in the document with
    // the hidden class.
    await app.page.locator('.progressBarContainer.progressBarHidden').waitFor({ state: 'attached' });
    expect((await app.notice.allInnerTexts()).join()).not.toContain('Searching');
    await answerWith('error');
    // The same action again: it has to work after the call that got no answer.
    await use(app);
    await app.page.clock.runFor(1000);
    await app.seeNotice(notice);
    // Opening another page shows that nothing still blocks the app.
    await app.open('MESSAGES');
  },
);

/** What leads to a site that doesn't load. */
const SITES: readonly (readonly [button: RegExp | string, as: string | undefined, stop: Stop])[] = [
  [/^Continue with/, undefined, { anchor: 'LOGIN' }],
  [/^Continue with/, undefined, { anchor: 'PUBLIC_REGISTRATION', with: { group: 'members' } }],
  ['Go to RiverPay', 'demo', { anchor: 'RUN_CUSTOM_OPERATION', from: 'HOME', steps: ['Donate by card'] }],
];

test.each(SITES)('"%s" leaves the page usable when the site does not load', async (button, as, stop) => {
  const app = await start(as ? { as } : {});
  await visit(app, stop);
  // Set on the context, because the site opens in a page of its own, which a route on the app's
  // page would not cover.
  await app.page.context().route(/\/(town-pass|river-?pay)\//, (route) => route.abort());
  // The second round shows that the button still works after the first failure.
  for (let visits = 0; visits < 2; visits++) {
    const site = await app.goOutside(button);
    await site.close();
    await app.untilQuiet();
  }
  await app.open('HELP');
});

test('a captcha that does not load can be loaded again or left', async () => {
  const server = await demonstrate();
  const app = await start({ server });
  // Only the first image is dropped: the one after "New code" arrives.
  server.faults.add({ path: '/captcha', drop: true });
  await app.open('PUBLIC_REGISTRATION', { group: 'members' });
  await app.tap('Fill-in the registration form');
  await app.seeNotice('Could not connect');
  await app.tap('New code');
  await app.page.locator('.captcha img').waitFor();

  // Switches the server to the captcha in a frame. The form has to be opened again to get it.
  server.bank.use(Captchas).provider = 'recaptchaV2';
  await app.page.route('**/mobile-recaptcha', (route) => route.abort());
  await app.open('PUBLIC_REGISTRATION', { group: 'members' });
  await app.tap('Fill-in the registration form');
  await app.fill('Name', 'Robin');
  await app.tap('Register');
  // The frame element is there even though its content was refused, so the popup is open and has
  // to be left.
  await app.popup.locator('iframe').waitFor();
  await app.screenshot('recaptcha-refused');
  await app.back();
  // Leaving the captcha must not cost the user what was typed into the form.
  expect(await app.field('Name').inputValue()).toBe('Robin');
});
