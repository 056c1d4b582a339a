import { fileURLToPath } from 'node:url';
import { type Browser, type BrowserContext, chromium, type Page } from 'playwright-core';
import { afterAll, afterEach, beforeAll } from 'vitest';
import { Demonstration, type DemonstrationOptions } from '../demo/server/Demonstration';
import { findChromium } from '../scripts/chromium.mjs';

const folder = (name: string) => fileURLToPath(new URL(`../dist/${name}`, import.meta.url));

export interface Journey {
  /** A demonstration of its own, with clean data. */
  demonstrate(options?: Pick<DemonstrationOptions, 'options'>): Promise<Demonstration>;
  /** A phone's browser without anything stored. */
  device(): Promise<BrowserContext>;
  /** A page of a new device; uncaught errors fail the test at its end. */
  open(address: string): Promise<Page>;
}

/** A finger that moves over the content, from one height to another. */
export async function drag(page: Page, from: number, to: number): Promise<void> {
  const session = await page.context().newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...heights: number[]) =>
    session.send('Input.dispatchTouchEvent', { type, touchPoints: heights.map((y) => ({ x: 200, y })) });
  await touch('touchStart', from);
  for (let step = 1; step <= 10; step++) await touch('touchMove', from + ((to - from) * step) / 10);
  await touch('touchEnd');
}

/** Gives the tests of a file one Chromium, and takes down after each test what it started. */
export function journey(): Journey {
  let browser: Browser;
  let started: Demonstration[] = [];
  let devices: BrowserContext[] = [];
  let errors: string[] = [];

  beforeAll(async () => {
    const executablePath = await findChromium();
    browser = await chromium.launch({ ...(executablePath ? { executablePath } : {}) });
  });

  afterEach(async () => {
    await Promise.all(devices.map((device) => device.close()));
    await Promise.all(started.map((demonstration) => demonstration.stop()));
    [started, devices] = [[], []];
    const uncaught = errors;
    errors = [];
    if (uncaught.length > 0) throw new Error(`Uncaught in the page: ${uncaught.join('\n')}`);
  });

  afterAll(() => browser?.close());

  async function device(): Promise<BrowserContext> {
    const context = await browser.newContext({
      viewport: { width: 390, height: 844 },
      deviceScaleFactor: 2,
      hasTouch: true,
      locale: 'en-GB',
    });
    devices.push(context);
    return context;
  }

  return {
    device,
    async demonstrate(options = {}) {
      const demonstration = await Demonstration.start({
        www: folder('www'),
        demo: folder('demo'),
        ...options,
      });
      started.push(demonstration);
      return demonstration;
    },
    async open(address) {
      const page = await (await device()).newPage();
      page.on('pageerror', (error) => errors.push(String(error)));
      await page.goto(address);
      return page;
    },
  };
}
