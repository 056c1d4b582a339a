import { expect, test } from 'vitest';
import { journey } from './journey';

const { start, demonstrate } = journey();

test("loads only the bundles of the device's and the server's language", async () => {
  const server = await demonstrate();
  server.settings.locale = 'pt_BR';
  const app = await start({ server });
  const loaded = server.seen.flatMap(({ url }) => /keys_(\w+)\.js/.exec(url)?.[1] ?? []);
  expect(loaded.sort()).toEqual(['en', 'pt', 'pt_BR']);
  expect(await app.page.evaluate(() => document.documentElement.lang)).toBe('pt-BR');
});

test('shows the HTML entity in the French text of the last login as a space', async () => {
  const server = await demonstrate();
  server.settings.locale = 'fr';
  const app = await start({ server, as: 'demo' });
  await app.logIn('demo');
  await app.see(/^Dernière connexion\s: \d/);
});
