/*
 * Tests the host library in a browser without the real core, from loading scripts, options, theme
 * and language to preparing a phone and scrolling. The function start answers the request for the
 * core's loader with a small layout, which records pulls in a global array, and opens the page
 * once all replacements are in place. Tests then read the globals, the computed styles and the
 * server's record of requests. Replaced files stay replaced for later starts of the same page.
 */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import type { HostLibrary } from '@/host/HostLibrary';
import type { PretendPhone } from '../demo/phone/PretendPhone';
import type { Demonstration } from '../demo/server/Demonstration';
import { drag, journey } from './journey';
import { untilQuiet } from './journey/quiet';

type Globals = Window & HostLibrary & { pretendPhone: PretendPhone; pulls: string[] };
/**
 * Hides the usual type of window within this module, so that functions run by the browser can use
 * the library's globals with their types. Nothing is created by it.
 */
declare const window: Globals;

const { demonstrate, device, expectProblem } = journey();

/** Replaces the core by a layout without pages, since these tests are about the host library. */
const LAYOUT = `
  document.body.innerHTML = '<div id="topBar" style="height: 56px"></div><div id="mainContent"><div></div></div>';
  window.pulls = [];
  showPullDownRefresh = () => pulls.push('down');
  pullUpAction = () => pulls.push('up');
  initializeScroller();
`;

/**
 * With both left out, the page opens at the root and only the core is replaced.
 */
interface Start {
  readonly path?: string;
  /** Contents that the browser gets in place of the server's files, by path; null if the file is to be missing. */
  readonly files?: Readonly<Record<string, string | null>>;
}

async function newPage(): Promise<Page> {
  return (await device()).newPage();
}

async function start(page: Page, { address }: Demonstration, { path = '/', files = {} }: Start = {}) {
  // The files of a test come after the layout, so a test could replace even that. The routes must
  // exist before the page is opened, and the asterisk also covers a query behind the name.
  for (const [name, body] of Object.entries({ 'mobile/mobile.nocache.js': LAYOUT, ...files })) {
    await page.route(`${address}/${name}*`, (route) =>
      route.fulfill(body === null ? { status: 404 } : { contentType: 'text/javascript', body }),
    );
  }
  await page.goto(address + path);
  // The layout gives this element no height. Once it has one, the scroller has been set up and the
  // start is over.
  await page.waitForFunction(() => document.getElementById('mainContent')?.style.height);
}

const colorOf = (page: Page) => page.evaluate(() => getComputedStyle(document.body).color);
const THEME_COLOR = 'rgb(36, 36, 36)';

it('reads and compiles the theme at the first start only', async () => {
  const demonstration = await demonstrate();
  const page = await newPage();
  // The record is never emptied here, so a count of 1 after the second start means that nothing
  // was fetched again. Both starts use the same page, because a new device wouldn't have what the
  // first one stored.
  const count = (file: string) => demonstration.seen.filter(({ url }) => url.startsWith(file)).length;
  for (const _start of ['first', 'second']) {
    await start(page, demonstration);
    expect(await colorOf(page)).toBe(THEME_COLOR);
    expect([count('/css/style.less'), count('/js/less.js')]).toEqual([1, 1]);
  }
});

it('shows the errors of all broken scripts of the installation', async () => {
  expectProblem(/SyntaxError|<img src=x>/);
  const page = await newPage();
  await start(page, await demonstrate(), {
    files: {
      'js/print-settings.js': 'window.printers = { a: ; }',
      'js/customizations.js': 'throw "<img src=x>"',
    },
  });
  const message = (await page.getByRole('alert').innerText()).split('\n');
  expect(message.slice(0, 4)).toEqual([
    'An uncaught error was produced while initializing the application.',
    'Ensure properties file has a correct syntax and try again.',
    '',
    'Causes are:',
  ]);
  expect(message[4]).toContain('SyntaxError');
  expect(message[5]).toContain('<img src=x>');
});

it('keeps the build options when a function of their file fails later', async () => {
  expectProblem('too late');
  const page = await newPage();
  const body = 'window.options = { pageSize: 7 }; window.fail = () => { throw new Error("too late"); };';
  await start(page, await demonstrate(), { files: { 'js/properties.js': body } });
  // The timer makes the error an uncaught one of the page. Called directly, the function would
  // only make the evaluation fail.
  await Promise.all([page.waitForEvent('pageerror'), page.evaluate('void setTimeout(fail)')]);
  expect(await page.evaluate(() => window.options)).toEqual({ pageSize: 7 });
});

it('takes the ready-made style when the theme has a fault, and English for a missing language', async () => {
  const page = await newPage();
  // The variable refers to one that isn't defined, so the theme can't be compiled. The expected
  // colour is that of the intact theme and has to come from the ready-made style.
  await start(page, await demonstrate(), { files: { 'css/variables.less': '@a: @b; .c { color: @a }' } });
  expect(await colorOf(page)).toBe(THEME_COLOR);

  await page.evaluate(() => new Promise<void>((resolve) => window.setupLanguage('az_XX', resolve)));
  expect(await page.evaluate(() => window.keys['GENERAL.now']?.value)).toBe('Now');
});

it('prepares an Android phone in order, and keeps a field above its keyboard', async () => {
  const page = await newPage();
  await page.addInitScript(() => {
    document.addEventListener('DOMContentLoaded', () => {
      // The phone answers after 50 ms, so the factor checked below can be right only if the late
      // answer is still used.
      window.pretendPhone.answers['mobilePlugin.getTextZoom'] = { late: 50, value: '112' };
    });
  });
  await start(page, await demonstrate(), { path: '/?phone=android' });
  const phone = await page.evaluate(() => ({
    calls: window.pretendPhone.calls.map(({ name }) => name),
    factor: getComputedStyle(document.documentElement).getPropertyValue('--factor').trim(),
    scripts: [...document.scripts].map(({ src }) => new URL(src, location.href).pathname),
  }));
  expect(phone.calls).toEqual([
    'nfc.addNdefFormatableListener',
    'mobilePlugin.getTextZoom',
    'mobilePlugin.setDebug',
  ]);
  // A zoom of 112 leads to 1.15 and not to 1.12, so the factor is more than the zoom divided by
  // 100.
  expect(phone.factor).toBe('1.15');
  expect(phone.scripts).toContain('/js/clickbuster.js');

  // A tap on a label also raises a click on its field. The click buster must not ignore that as a repeated click.
  await page.evaluate(() => {
    const content = document.querySelector('#mainContent > div') as HTMLElement;
    content.innerHTML = '<input id="agree" type="checkbox"><label for="agree">I agree</label>';
  });
  await page.tap('label');
  expect(await page.isChecked('#agree')).toBe(true);

  // The block of 700 px puts the field below the place where it has to end up, so it must be moved
  // when the keyboard opens.
  const bottom = await page.evaluate(async () => {
    const content = document.querySelector('#mainContent > div') as HTMLElement;
    content.innerHTML =
      '<div style="height: 700px"></div><input><p>Send</p><br><br><div id="keyboard"></div>';
    const field = content.querySelector('input') as HTMLInputElement;
    field.focus();
    window.pretendPhone.showKeyboard(300);
    return field.getBoundingClientRect().bottom;
  });
  // The lower edge is expected at 844 - 300 - 50 = 494, where 300 is the height of the keyboard.
  // The precision of 0 digits allows a difference of less than half a pixel.
  expect(bottom).toBeCloseTo(844 - 300 - 50, 0);
});

it("runs in a phone's own browser, which has no shell, also where a server sends a page for what is missing", async () => {
  expectProblem('SyntaxError');
  const page = await newPage();
  await page.addInitScript(() => {
    Object.defineProperty(navigator, 'userAgent', { value: 'Mozilla/5.0 (Linux; Android 13; Phone)' });
  });
  // The server's page arrives as a script and causes a SyntaxError. Unlike errors in the
  // installation's own scripts, this one must not raise an alert: the library takes it that there
  // is no shell, but still recognises Android.
  await start(page, await demonstrate(), { files: { 'cordova.js': '<!DOCTYPE html>' } });
  expect(await page.evaluate(() => [window.isMobile, window.isAndroid()])).toEqual([false, true]);
  expect(await page.getByRole('alert').count()).toBe(0);
});

it('refreshes on a pull from the top and loads more on a pull at the end', async () => {
  const page = await newPage();
  await start(page, await demonstrate());
  const fill = (height: number) =>
    page.evaluate((height) => {
      (document.querySelector('#mainContent > div') as HTMLElement).style.height = `${height}px`;
      window.resetScroll();
    }, height);
  const pull = async (from: number, to: number) => {
    await drag(page, from, to);
    // The content glides on after the finger has left it.
    await page.waitForFunction(async () => {
      const top = () => document.querySelector('#mainContent > div')?.getBoundingClientRect().top;
      const before = top();
      await new Promise((done) => setTimeout(done, 100));
      return top() === before;
    });
    await untilQuiet(page);
    return page.evaluate(() => window.pulls.splice(0));
  };

  await fill(5000);
  expect(await pull(300, 500)).toEqual(['down']);
  // This scrolls 300 px into the content without reaching an end. The next drag of 600 px goes
  // back past the top, but it began below the top and so must not refresh.
  expect(await pull(600, 300)).toEqual([]);
  expect(await pull(200, 800)).toEqual([]);
  // From here 900 of the 5000 px remain, few enough for a drag of 400 px to go beyond the end.
  await page.evaluate(() => window.scroll(-4100));
  expect(await pull(600, 200)).toEqual(['up']);
  // Content shorter than the screen can't scroll, but a pull must still refresh it.
  await fill(100);
  expect(await pull(300, 500)).toEqual(['down']);
});
