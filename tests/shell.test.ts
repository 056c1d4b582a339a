import { expect, test } from 'vitest';
import { journey } from './journey';
import { Shell } from './shell/Shell';

const { start } = journey();

test.each(['android', 'ios'] as const)('keeps its data, and the secret ones sealed: %s', async (platform) => {
  const shell = new Shell(platform);
  const app = await start({ shell, as: 'demo' });
  expect(shell.splashScreen.isShown).toBe(false);
  await app.restart();
  expect(await app.page.locator('.loginForm').innerText()).toContain('Dana Demmer');

  await app.enterPointOfSale('shop-pos');
  await app.restart();
  await app.until('HOME');
  expect(shell.file.read('no-backup.txt')).toBeTruthy();
  expect(shell.file.read('no-backup.txt')).not.toContain('hop-pos');
});
