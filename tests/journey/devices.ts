import { type Browser, type BrowserContext, chromium, type Page } from 'playwright-core';
import { findChromium } from '../../scripts/chromium.mjs';

/** Where `screenshot` puts its pictures; without it none are taken. */
export const SCREENSHOTS = process.env.SCREENSHOTS;

/** A step that waits in vain fails with its own message, well before the whole test runs out of time. */
const STEP_TIMEOUT = 15_000;

const DISABLED_FEATURES = [
  // Parts of the browser's own interface that are web pages. Loading them would take two thirds of a start's work.
  'WebUIOmniboxPopup,WebUIOmniboxAimPopup,WebUIOmniboxFullPopup,InitialWebUI,WebUIReloadButton',
  'PreloadTopChromeWebUI,SpareRendererForSitePerProcess',
  // Playwright disables these by default, but this list replaces Playwright's.
  'AvoidUnnecessaryBeforeUnloadCheckSync,DestroyProfileOnBrowserClose,PaintHolding,ThirdPartyStoragePartitioning',
  'HttpsUpgrades,HttpsFirstBalancedModeAutoEnable,AvoidCorsURLLoaderRestartOnRedirect,LensOverlay,MediaRouter',
  'OptimizationHints,NetworkTimeServiceQuerying,AimEnabled,PreconnectToSearch',
];

/** One browser for all test files of a worker. It ends with the worker. */
let browser: Promise<Browser> | undefined;
let compiledTheme: [key: string, value: string][] | undefined;

async function launch(): Promise<Browser> {
  const executablePath = await findChromium();
  const args = [`--disable-features=${DISABLED_FEATURES.join()}`];
  return chromium.launch({ args, ...(executablePath ? { executablePath } : {}) });
}

/**
 * @param density the pixel density of the screen; a phone's density of 2 takes more work to draw than 1
 * @param hasTouch false for a computer with a mouse
 */
export async function newDevice(
  width = 390,
  density = 2,
  userAgent?: string,
  hasTouch = true,
): Promise<BrowserContext> {
  browser ??= launch();
  const device = await (await browser).newContext({
    viewport: { width, height: 844 },
    deviceScaleFactor: density,
    hasTouch,
    locale: 'en-GB',
    ...(userAgent ? { userAgent } : {}),
  });
  device.setDefaultTimeout(STEP_TIMEOUT);
  return device;
}

/** Keeps the theme that the worker's first device compiled: compiling it is the slowest part of a first start. */
export async function rememberTheme(page: Page): Promise<void> {
  compiledTheme ??= await page.evaluate(() =>
    Object.entries<string>(localStorage).filter(([key]) => /^(cssCacheKey_|defaultLessHash$)/.test(key)),
  );
}

export async function storeTheme(device: BrowserContext): Promise<void> {
  await device.addInitScript((items) => {
    if (window !== top || !location.protocol.startsWith('http') || localStorage.length > 0) return;
    for (const [key, value] of items) localStorage.setItem(key, value);
  }, compiledTheme ?? []);
}
