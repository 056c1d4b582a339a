import { expect, test } from 'vitest';
import { journey } from './journey';
import { Shell } from './shell/Shell';

const { start } = journey();

const WIDTH = 360;
const HEIGHT = 640;
const KEYBOARD = 320;

type Step = 'shrink' | 'tell';

test.each<[shell: string, ...Step[]]>([
  ['shrinks the window first', 'shrink', 'tell'],
  ['shrinks the window afterwards', 'tell', 'shrink'],
  ['lays the keyboard over the window', 'tell'],
])('the password can be seen while it is typed, in a shell that %s', async (_shell, ...steps) => {
  const shell = new Shell('android');
  const app = await start({ shell, width: WIDTH });
  await app.page.setViewportSize({ width: WIDTH, height: HEIGHT });
  await app.restart();
  await app.openLogin();
  const box = app.page.locator('.loginForm .passwordWithEye');
  await box.focus();
  for (const step of steps) {
    if (step === 'tell') shell.keyboard.show(KEYBOARD);
    else await app.page.setViewportSize({ width: WIDTH, height: HEIGHT - KEYBOARD });
    await app.untilQuiet();
  }
  const { y = 0, height = 0 } = (await box.boundingBox()) ?? {};
  const topBar = await app.page.locator('#topBar').boundingBox();
  expect(y).toBeGreaterThanOrEqual(topBar?.height ?? 0);
  expect(y + height).toBeLessThanOrEqual(HEIGHT - KEYBOARD);
  await app.screenshot(`keyboard-${steps.join('-')}`);

  shell.keyboard.hide();
  await app.page.setViewportSize({ width: WIDTH, height: HEIGHT });
  await app.untilQuiet();
  expect(await app.page.locator('#keyboard').evaluate((spacer) => spacer.clientHeight)).toBe(0);
});
