// Finds the Chromium that the journeys drive.
import { existsSync } from 'node:fs';
import { delimiter, join } from 'node:path';

/** In order of preference: the first one runs without a window and is the fastest. */
const NAMES = [
  'chromium-headless-shell',
  'chromium',
  'chromium-browser',
  'google-chrome',
  'google-chrome-stable',
  'chrome',
];

export async function findChromium() {
  const candidates = [
    process.env.CHROMIUM,
    ...(process.env.PATH ?? '').split(delimiter).flatMap((folder) => NAMES.map((name) => join(folder, name))),
  ];
  const onPath = candidates.find((path) => path && existsSync(path));
  if (onPath) return onPath;
  const { chromium } = await import('playwright-core');
  const own = chromium.executablePath();
  return existsSync(own) ? own : undefined;
}
