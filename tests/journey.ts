import { fileURLToPath } from 'node:url';
import type { BrowserContext, Page } from 'playwright-core';
import { afterEach } from 'vitest';
import { Demonstration, type DemonstrationOptions } from '../demo/server/Demonstration';
import { bundleFixture, serveAsCore } from './bundleFixture';
import { App } from './journey/App';
import { newDevice, rememberTheme, SCREENSHOTS, storeTheme } from './journey/devices';
import { Problems } from './journey/Problems';
import { watchActivity } from './journey/quiet';
import { watchTaps } from './journey/taps';
import type { Shell } from './shell/Shell';

export type { App };

const folder = (name: string) => fileURLToPath(new URL(`../dist/${name}`, import.meta.url));

const DARK_THEME = {
  contentHash: 'dark',
  definitions: '@main-background-color: #15181C; @base-text-color: #E9ECEF;',
};

interface ServerOptions extends Pick<DemonstrationOptions, 'options'> {
  /** The server version that the demonstration reports, like "4.12". */
  readonly version?: string;
}

export interface StartOptions extends ServerOptions {
  /** The username of the member who is logged in. If missing, nobody is. */
  readonly as?: string;
  /** Makes the device the point of sale with this token. */
  readonly pointOfSale?: string;
  readonly phone?: 'android' | 'ios';
  /** A phone with the real scripts of Cordova and its plugins, in place of the pretend phone. */
  readonly shell?: Shell;
  readonly width?: number;
  /** The device is a computer: it has a mouse, and no touch screen. */
  readonly hasMouse?: boolean;
  /** The server has a dark theme, or the user chose the largest text. */
  readonly look?: 'dark' | 'large';
  /** A demonstration that the test has prepared, or that several devices share; by default a new one. */
  readonly server?: Demonstration;
  /** The name of a script in `fixtures/` that adds trial pages. It is served in place of the application's. */
  readonly fixture?: string;
}

export interface Journey {
  /** Starts the application on a new device, and waits until its first page is shown and loaded. */
  start(options?: StartOptions): Promise<App>;
  /** Starts a new demonstration, with its initial data. */
  demonstrate(options?: ServerOptions): Promise<Demonstration>;
  /** A phone's browser without anything stored. */
  device(width?: number): Promise<BrowserContext>;
  /** Opens an address on a new device without waiting until the application has started, for tests of the start. */
  open(address: string): Promise<Page>;
  /**
   * Allows a problem with this text, which would otherwise fail the test. The test fails if the problem doesn't occur.
   */
  expectProblem(pattern: string | RegExp): void;
}

/**
 * Starts servers and devices, and closes them after each test. The test fails on an uncaught error, an internal-error
 * notice, a text without translation, and a request that the demonstration has no route for.
 */
export function journey(): Journey {
  let servers: Demonstration[] = [];
  let devices: BrowserContext[] = [];
  let problems = new Problems();

  afterEach(async () => {
    // Once these empty calls return, everything that the pages have reported has arrived.
    const pages = devices.flatMap((device) => device.pages());
    await Promise.allSettled(pages.map((page) => page.evaluate(() => {})));
    for (const server of servers) {
      for (const request of server.unrouted) problems.add(`No route: ${request}`);
    }
    const found = problems.list();
    await Promise.all(devices.map((device) => device.close()));
    await Promise.all(servers.map((server) => server.stop()));
    [servers, devices, problems] = [[], [], new Problems()];
    if (found.length > 0) throw new Error(found.join('\n'));
  });

  async function device(
    width?: number,
    density?: number,
    shell?: Shell,
    hasMouse = false,
  ): Promise<BrowserContext> {
    const context = await newDevice(width, density, shell?.userAgent, !hasMouse);
    devices.push(context);
    await problems.watch(context);
    await context.addInitScript(watchActivity);
    await context.addInitScript(watchTaps);
    return context;
  }

  async function demonstrate({ version, options = {} }: ServerOptions = {}): Promise<Demonstration> {
    const settings = { hasTroublemakers: true };
    const server = await Demonstration.start({ www: folder('www'), demo: folder('demo'), options, settings });
    servers.push(server);
    if (version) server.settings.tesmarVersion = version;
    return server;
  }

  async function start(options: StartOptions = {}): Promise<App> {
    const { as, pointOfSale, phone, shell, width, hasMouse, look, fixture } = options;
    const server = options.server ?? (await demonstrate(options));
    if (look === 'dark') server.settings.theme = DARK_THEME;
    if (fixture) serveAsCore(server, await bundleFixture(fixture));
    const context = await device(width, SCREENSHOTS ? 2 : 1, shell, hasMouse);
    await shell?.install(context, server);
    await storeTheme(context);
    const app = new App(await context.newPage(), server, shell ?? phone);
    await app.page.goto(phone ? `${server.address}/?phone=${phone}` : server.address);
    await app.untilStarted();
    // Later devices reuse this compiled theme, so it must be the one for the default width and look.
    if (!width && !look) await rememberTheme(app.page);
    if (as) await app.logIn(as);
    if (pointOfSale) await app.enterPointOfSale(pointOfSale);
    if (look === 'large') await app.chooseLargestText();
    await app.requests();
    return app;
  }

  return {
    start,
    demonstrate,
    device: (width) => device(width),
    expectProblem: (pattern) => problems.expect(pattern),
    async open(address) {
      const page = await (await device()).newPage();
      await page.goto(address);
      return page;
    },
  };
}

/**
 * Moves a finger over the screen in ten steps. `at` turns each place between `from` and `to` into a point.
 * @param speed in px per second. The browser computes it from the times in the events, however busy the machine is.
 */
async function moveFinger(
  page: Page,
  from: number,
  to: number,
  speed: number,
  at: (place: number) => { x: number; y: number },
): Promise<void> {
  const session = await page.context().newCDPSession(page);
  const start = Date.now() / 1000;
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', place: number) =>
    session.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: type === 'touchEnd' ? [] : [at(place)],
      timestamp: start + Math.abs(place - from) / speed,
    });
  await touch('touchStart', from);
  for (let step = 1; step <= 10; step++) await touch('touchMove', from + ((to - from) * step) / 10);
  await touch('touchEnd', to);
}

/** Drags a finger up or down over the content. `from` and `to` are distances from the top of the screen, in px. */
export const drag = (page: Page, from: number, to: number) =>
  moveFinger(page, from, to, 2000, (y) => ({ x: 200, y }));

/** Flicks a finger sideways over the screen. `from` and `to` are distances from its left edge, in px. */
export const swipe = (page: Page, from: number, to: number) =>
  moveFinger(page, from, to, 8000, (x) => ({ x, y: 560 }));
