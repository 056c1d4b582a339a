import type { Locator } from 'playwright-core';
import { expect, test } from 'vitest';
import { type App, journey } from './journey';
import { ERRANDS, getSendButton } from './journey/errands';
import { holdAnswer, typeAmount } from './journey/paying';
import { untilAnswered } from './journey/quiet';
import { isIgnored, tapAgain } from './journey/taps';
import { visit } from './journey/tour';

const { start } = journey();

/** Makes the user tap everything twice. Returns the list to which each second tap that hits something new is added. */
function tapTwice(app: App): string[] {
  const taken: string[] = [];
  const tapOnce = app.tap.bind(app);
  app.tap = async (target) => {
    await tapOnce(target);
    await untilAnswered(app.page);
    await app.until();
    const hit = await tapAgain(app.page, 700);
    // The loading bar covers the page just to take such taps.
    const isHarmless = hit === null || hit.includes('progressBarContainer-modal');
    if (!isHarmless && !(await isIgnored(app.page))) taken.push(`${target} → ${hit}`);
  };
  return taken;
}

test.each(['demo', 'shop', 'admin', 'guest'] as const)(
  '%s taps everything twice, and only what was seen is done',
  { timeout: 240_000 },
  async (as) => {
    const app = await start({ as: as === 'guest' ? undefined : as });
    const taken = tapTwice(app);
    if (as !== 'guest') {
      await app.open('HELP');
      await app.tap('Back to home');
    }
    for (const errand of ERRANDS[as]) {
      await visit(app, errand);
      await app.tap(getSendButton(app, errand));
    }
    expect(taken).toEqual([]);
  },
);

test('quick taps count if the user means them', async () => {
  const app = await start({ as: 'demo' });
  const { page } = app;
  const tap = async (target: Locator) => {
    await target.click();
    expect(await isIgnored(page), `${target}`).toBe(false);
  };

  await app.open('PIN_CONFIGURATION');
  for (const key of '2200') await tap(app.button(key));
  await tap(app.button('Next'));
  for (const key of '2200') await tap(app.button(key));

  await app.open('NOTIFICATION_SETTINGS');
  const switches = app.content.getByRole('checkbox');
  for (const index of [0, 0, 1, 2, 2, 3]) await tap(switches.nth(index));

  await app.open('MAKE_PAYMENT', { id: app.server.bank.members.get('ben').id });
  await typeAmount(app, '5');
  await tap(app.button('Make payment'));
  await app.see('Pay € 5.00 to:');
  expect(await tapAgain(page, 2500)).toBe('Next');
  expect(await isIgnored(page)).toBe(false);
});

test('keys and screen readers need no pause between two pages', async () => {
  const app = await start({ as: 'shop' });
  await app.open('MAKE_PAYMENT', { id: app.server.bank.members.get('ben').id });
  await typeAmount(app, '5');
  await app.button('Make payment').press('Enter');
  await app.button('Confirm').press(' ');
  await app.until('PAYMENT_DETAILS');
});

test('a button shows that its request runs, until the response has come', async () => {
  const app = await start({ as: 'demo' });
  await app.open('MAKE_PAYMENT', { id: app.server.bank.members.get('ben').id });
  await typeAmount(app, '6000');
  const busy = app.page.locator('[aria-busy]');
  const answer = await holdAnswer(app, '**/payments/preview');
  await app.tap('Make payment');
  await expect.poll(() => busy.allInnerTexts()).toEqual(['Make payment']);
  answer.deliver();
  await app.seeNotice(/./);
  expect(await busy.count()).toBe(0);
});
