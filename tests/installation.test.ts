/*
 * Checks the built application as a bank would install it: behind a plain web server, with
 * browsers that keep old files, with scripts of its own, and by the examples in the documents. It
 * reads `dist/www` and `docs` from the working directory, so a build has to exist first.
 * `serveUnconfigured` returns a `Site` that its server consults at each request, so a test
 * switches to another build or to maintenance by setting a field. A second build is imitated by
 * reversing the hashes in the names of scripts, so no second build is needed.
 */
import { readFile } from 'node:fs/promises';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { extname } from 'node:path';
import { expect, it, onTestFinished } from 'vitest';
import { resolveCommand } from '@/client/model/MobilePageAnchor';
import { decideAuthorization, pay } from '../demo/server/features/transactions/payments';
import { journey } from './journey';
import { App } from './journey/App';
import { accountOf } from './journey/paying';
import { fillCart, productOf } from './journey/shopping';

const { demonstrate, device, start, expectProblem } = journey();

/**
 * Also decides which files count as text: only these are renamed, and others go out as they are on
 * the disk.
 */
const TYPES: Readonly<Record<string, string>> = { '.html': 'text/html', '.js': 'text/javascript' };
const DAY = 86_400_000;

/** Renames the scripts as another build does. Renaming them twice gives the former names. */
const rename = (text: string) =>
  text.replace(/(?<=(mobile|\.)\/[\w.$-]+-)[\w-]{8}(?=\.js)|(?<=\?|"build" content=")[\da-f]{16}/g, (hash) =>
    [...hash].reverse().join(''),
  );

/**
 * Shared with the running server: a changed field applies from the next request on.
 */
interface Site {
  address: string;
  isReplaced: boolean;
  /** The bank puts its edited page of the build before back. */
  keepsPage: boolean;
  /** The server answers every request with this page. */
  isMaintained?: boolean;
}

/** A web server as it is installed: because it says only when a file was changed, browsers keep the file for days. */
async function serveUnconfigured(hostUrl: string): Promise<Site> {
  const site: Site = { address: '', isReplaced: false, keepsPage: false };
  const server = createServer(async ({ url = '' }, response) => {
    // With no rule for caching, browsers commonly keep a file for a tenth of its age: 60 days give
    // about 6.
    response.setHeader('Last-Modified', new Date(Date.now() - 60 * DAY).toUTCString());
    if (site.isMaintained) {
      response.setHeader('Content-Type', 'text/html');
      response.end('<h1>Back soon</h1>');
      return;
    }
    // Works in both directions, because the renaming undoes itself. After the replacement the page
    // names `core-hgfedcba.js`, and a request for that finds `core-abcdefgh.js` on the disk. The
    // former name is turned round too, finds no file and gets a 404, as if the old build were
    // gone.
    const own = (text: string) => (site.isReplaced ? rename(text) : text);
    const path = url === '/' ? '/index.html' : own(url.replace(/\?.*/, ''));
    const content = await readFile(`dist/www${path}`).catch(() => null);
    const isText = extname(path) in TYPES;
    // Only the page itself is kept; the loader and the other scripts are those of the new build.
    const isKept = url === '/' && site.keepsPage;
    // The site serves files only, so the application has to learn where the platform server is.
    const options = path === '/js/properties.js' ? `options.hostUrl = '${hostUrl}';` : '';
    response.writeHead(content ? 200 : 404, isText ? { 'Content-Type': TYPES[extname(path)] } : {});
    response.end(isText && content ? (isKept ? String(content) : own(String(content))) + options : content);
  });
  // Port 0 lets the system choose a free one, known only once the server listens.
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve));
  onTestFinished(() => {
    // Browsers hold connections open, and `close` alone would wait for them.
    server.closeAllConnections();
    server.close();
  });
  site.address = `http://localhost:${(server.address() as AddressInfo).port}`;
  return site;
}

/** Logs in at such a web server. */
async function visitUnconfigured(): Promise<{ site: Site; app: App }> {
  const server = await demonstrate();
  const site = await serveUnconfigured(server.address);
  const app = new App(await (await device()).newPage(), server);
  await app.page.goto(site.address);
  await app.untilStarted();
  await app.logIn('demo');
  return { site, app };
}

it.each([
  ['', false],
  [' that still get the page of the build before', true],
])('brings an update to browsers that keep files for days%s', async (_, keepsPage) => {
  const { site, app } = await visitUnconfigured();
  const [core = ''] = /mobile\/core-[\w-]+\.js/.exec(await app.page.content()) ?? [];
  Object.assign(site, { isReplaced: true, keepsPage });
  // The wait starts before the page is opened, so the response can't be missed. Getting the core
  // under its new name proves that the browser has moved to the new build.
  await Promise.all([
    app.page.waitForResponse((response) => response.url().endsWith(rename(core)) && response.ok()),
    app.beginToOpen('SEND_INVITE'),
  ]);
  await app.page.locator('.loginForm').waitFor();
});

it('starts and opens every page after a maintenance page was sent in place of all files', async () => {
  const { site, app } = await visitUnconfigured();
  site.isMaintained = true;
  await app.beginToOpen('SEND_INVITE');
  await app.seeNotice('Could not connect');
  // The browser asks again for scripts whose copies have expired.
  await app.page.evaluate(() => {
    const scripts = [...document.scripts].filter(({ src }) => /nocache|properties/.test(src));
    // `reload` skips the cache for reading but stores the answer, so the maintenance page now lies
    // there in place of these scripts.
    return Promise.all(scripts.map(({ src }) => fetch(src, { cache: 'reload' })));
  });
  site.isMaintained = false;
  await app.page.goto(site.address);
  // HTML run as a script is a syntax error, so this problem is announced before the start that
  // causes it.
  expectProblem('SyntaxError');
  await app.untilStarted();
  await app.logIn('demo');
  // The browser still has the maintenance page in place of this page's script.
  await app.open('SEND_INVITE');
});

it.each([
  ['the browser keeps the loader', /mobile\.nocache/],
  ['a bank keeps the page', /:\d+\/$/],
])('starts the core that is there if %s of another build', async (_, file) => {
  const server = await demonstrate();
  const app = new App(await (await device()).newPage(), server);
  // Only one of the two files is renamed, so page and loader disagree about the build, while the
  // server has the core under its real name.
  await app.page.route(file, async (route) => {
    const response = await route.fetch();
    await route.fulfill({ response, body: rename(await response.text()) });
  });
  await app.page.goto(server.address);
  await app.see('Continue to login');
});

it('stops reloading when servers of two builds take turns, and lack the scripts of each other', async () => {
  const page = await (await device()).newPage();
  let starts = 0;
  // No core ever loads, whichever build asks for it.
  await page.route(/core-/, (route) => route.fulfill({ status: 404 }));
  await page.route(/:\d+\/$|mobile\.nocache/, async (route) => {
    const isPage = route.request().resourceType() === 'document';
    if (isPage) starts += 1;
    const response = await route.fetch();
    const body = await response.text();
    // The loader is always that of the other build.
    await route.fulfill({ response, body: isPage === (starts % 2 === 0) ? rename(body) : body });
  });
  await page.goto((await demonstrate()).address);
  await page.getByRole('alert').getByText("The application can't be loaded").waitFor();
  // The first load and two reloads; after that the message has to stay instead of another attempt.
  expect(starts).toBe(3);
});

it("shows notices, the place in a list and cards also when the installation's own script fails on every page", async () => {
  const server = await demonstrate();
  // Fails in two ways at each call: a request that is refused later, and an error thrown at once
  // because `page.missing` is undefined.
  const body = "function pageHandler(page) { fetch('/tracking'); page.missing.hidden = true; }";
  const answer = { status: 200, contentType: 'text/javascript', body };
  server.faults.add({ path: '/js/customizations.js', times: 0, ...answer });
  const app = await start({ server, as: 'broker', phone: 'android' });
  const log: string[] = [];
  app.page.on('console', (entry) => log.push(entry.text()));
  expectProblem('Uncaught: TypeError: Failed to fetch');
  await app.page.route('**/tracking', (route) => route.abort('blockedbyclient'));

  const getPosition = () => app.page.locator('#mainContent').evaluate(({ scrollTop }) => scrollTop);
  // So low that the button lies below the edge, and the page has to scroll to it.
  await app.page.setViewportSize({ width: 390, height: 240 });
  await app.button('Manage NFC cards').scrollIntoViewIfNeeded();
  const position = await getPosition();
  // Near 0 the check after going back would pass even if no position were restored.
  expect(position).toBeGreaterThan(100);
  await app.tap('Manage NFC cards');
  await app.until('CARD_MANAGEMENT');
  await app.back();
  // Polls, because the position may be restored a little after the page appears.
  await expect.poll(getPosition).toBe(position);

  await app.open('SEND_INVITE');
  await app.content.locator('input[type=email]').fill('kim@example.org');
  await app.tap('Send');
  await app.seeNotice('successfully sent');
  await app.open('CARD_MANAGEMENT');
  await app.tap(/^Read card/);
  await app.holdCard('ben');
  await app.see('Ben Okafor');
  // The error is logged along with its stack, whose next line leads to the installation's script.
  expect(log.join()).toMatch(/pageHandler: TypeError.*\n.*customizations\.js/);
});

it('works with a platform server at another address that allows only what the documents name', async () => {
  const server = await demonstrate();
  // Takes the headers from the document and allows nothing else, so if the application needs one
  // that isn't named there, the browser refuses the request and the test fails.
  const lines = (await readFile('docs/installation.md', 'utf8')).matchAll(/^(Access-Control-.+): (.+)$/gm);
  for (const [, name = '', value = ''] of lines) server.crossOrigin[name] = value;
  const app = new App(await (await device()).newPage(), server);
  await app.page.goto((await serveUnconfigured(server.address)).address);
  await app.untilStarted();
  await app.logIn('demo');
  await app.tap('Proof of funds');
  await app.fill('For whom', 'Town hall');
  await app.content.locator('input[type=password]').fill('1234');
  await app.tap('Submit');
  await app.see('To Town hall');
});

it("runs the documents' example of a script that changes a page", async () => {
  const server = await demonstrate();
  // The first block of JavaScript: `s` lets the dot cross line ends, and the lazy match stops at
  // the first closing fence.
  const [, body = ''] = /```js\n(.+?)```/s.exec(await readFile('docs/content.md', 'utf8')) ?? [];
  server.faults.add({ path: '/js/customizations.js', status: 200, contentType: 'text/javascript', body });
  const app = await start({ server, as: 'demo' });
  await app.open('SEND_INVITE');
  await app.see('Your friends get a voucher of 5 euros.');
});

it("hands each new drawing of a payment and of a cart to the bank's script, once", async () => {
  const app = await start({ as: 'demo' });
  const { bank } = app.server;
  // Notes how many hints are there before adding one. A fresh drawing has 0; a drawing handed over
  // twice would give 1.
  await app.page.evaluate(`
    window.found = [];
    window.pageHandler = (page) => {
      found.push(page.querySelectorAll('.bankHint').length);
      page.querySelector('.detailsBox, .listContent')?.insertAdjacentHTML('beforeend', '<p class="bankHint">?</p>');
    };
  `);
  const expectHint = async () => {
    await app.untilQuiet();
    // No hint would mean that the drawing was never handed to the script.
    expect(await app.content.locator('.bankHint').count()).toBe(1);
  };
  const payment = pay(bank, { from: accountOf(app, 'demo'), to: accountOf(app, 'ben'), amount: '1200' });
  await app.open('TRANSACTION_DETAILS', { id: payment.id });
  await expectHint();
  // The decision reaches the open page by a push, so the application has to be listening first.
  await app.untilListening('demo');
  decideAuthorization(bank, payment, 'authorized');
  await app.see('The payment was successful');
  await expectHint();

  await app.open('SHOPPING_CART_ITEMS', { id: fillCart(app, { 'Sourdough loaf': '2' }) });
  await expectHint();
  await app.tap('(Change)');
  await app.popup.getByRole('slider').fill('3');
  await app.tap('Confirm');
  await app.see('Quantity: 3');
  await expectHint();
  // Zeros only, and at least one.
  expect(await app.page.evaluate('found.join("")')).toMatch(/^0+$/);
});

it('opens the links and has the functions that the documents name for pages of the bank', {
  timeout: 120_000,
}, async () => {
  const app = await start({ as: 'demo' });
  const { bank } = app.server;
  const tables = (await readFile('docs/content.md', 'utf8')).split('| function |');
  // The heading of the second table divides the document: links before it, functions after it.
  // Each row begins with a bar, so part 1 is its first column, and the names are what stands
  // between backticks there.
  const [links = [], functions = []] = tables.map((table) =>
    table
      .split('\n')
      .flatMap((row) => [...(row.split('|')[1] ?? '').matchAll(/`(.+?)`/g)].map(([, name = '']) => name)),
  );
  // A documented link that ends in `=1` needs an entry under its command, because the 1 is
  // replaced by a real id. Without an entry the link would end in `=undefined`.
  const ids: Readonly<Record<string, string>> = {
    editMessage: bank.members.get('ben').id,
    userProfile: bank.members.get('ben').id,
    viewAd: productOf(app, 'Sourdough loaf').id,
    transferDetails: bank.ledger.account(bank.members.get('demo'), 'main').transfers[0]?.id ?? '',
  };
  // Fails if the table was not found or its format has changed, when the loop would check little
  // or nothing.
  expect(links.length).toBeGreaterThan(20);
  for (const link of links) {
    const command = link.replace(/\?.*/, '');
    // The links after this one are followed as the shop too.
    if (command === 'receivePayment') await app.logIn('shop');
    await app.followLink(`tesmar://${link.replace(/=1$/, `=${ids[command]}`)}`);
    await app.until(resolveCommand(command)[0]);
    // The right page alone isn't enough: a notice would show that something on it failed.
    expect(await app.notice.allInnerTexts(), link).toEqual([]);
  }
  for (const name of functions) {
    // `typeof` gives "undefined" for an unknown name instead of throwing, so the failure names the
    // function.
    expect(await app.page.evaluate(`typeof ${name.replace(/\(.*/, '')}`), name).toBe('function');
  }
});
