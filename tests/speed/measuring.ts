import { readFileSync } from 'node:fs';
import type { Page } from 'playwright-core';
import { onTestFinished } from 'vitest';
import type { Demonstration } from '../../demo/server/Demonstration';
import { App } from '../journey/App';
import { newDevice, rememberTheme, storeTheme } from '../journey/devices';

// Figures are compared within one run: seconds differ from machine to machine.

/** How many times slower a phone is than the machine that measures. */
const SLOWDOWN = 4;
export const FRAME = 1000 / 60;

/**
 * Replaces the demonstration's drawings by bitmaps, as a real server sends them. The browser paints drawings shape by
 * shape on the page's own thread, and this time would be measured too.
 */
function sendBitmaps({ faults }: Demonstration): void {
  const body = readFileSync('www/img/logo.png');
  for (const path of ['/api/images/content/', '/town-pass/mark.svg']) {
    faults.add({ path, times: 0, status: 200, contentType: 'image/png', body });
  }
}

/** Starts the application, but doesn't watch it for problems as journeys do: the watching would be measured, too. */
export async function startUnwatched(server: Demonstration, prepare?: () => void): Promise<App> {
  sendBitmaps(server);
  const device = await newDevice();
  onTestFinished(() => device.close());
  await storeTheme(device);
  if (prepare) await device.addInitScript(prepare);
  const app = new App(await device.newPage(), server);
  await app.page.goto(server.address);
  await app.untilStarted();
  await rememberTheme(app.page);
  return app;
}

export async function slowedDown<T>(page: Page, measure: () => Promise<T>): Promise<T> {
  const session = await page.context().newCDPSession(page);
  await session.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN });
  const result = await measure();
  await session.send('Emulation.setCPUThrottlingRate', { rate: 1 });
  return result;
}

export function median(values: readonly number[]): number {
  return [...values].sort((a, b) => a - b)[Math.floor(values.length / 2)] ?? Number.NaN;
}

export const ms = (time: number) => `${time.toFixed(0)} ms`;

/** Prints whether a target was met, but fails no test: on a busy machine a missed target says little. */
export function report(isMet: boolean, figures: string, wanted: string): void {
  process.stdout.write(`${isMet ? 'met   ' : 'MISSED'}  ${figures} (wanted: ${wanted})\n`);
}
