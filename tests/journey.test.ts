/*
 * Checks the test harness itself: one case provokes the problems that would fail a test, the other
 * walks through a trial form as different users. The `afterEach` that `journey()` registers judges
 * the problems, so the first case has no `expect`.
 */
import { expect, it } from 'vitest';
import { journey } from './journey';

const { start, expectProblem } = journey();

it('notices each kind of problem, on any page of a device', async () => {
  const app = await start({ as: 'demo' });
  for (const problem of [
    'Uncaught: TypeError: thrown',
    'Uncaught: Error: rejected',
    'On screen: Internal error:',
    'On screen: ???UI.text???',
    'On screen: ???UI.label???',
    'No route: GET /nowhere',
  ]) {
    expectProblem(problem);
  }
  // Problems are watched per browser context, so a page that `start` didn't open counts too.
  const page = await app.page.context().newPage();
  await page.goto(app.server.address);
  await page.getByRole('button').first().waitFor();
  await page.evaluate(async () => {
    // Thrown directly, the error would reject `evaluate` instead of staying uncaught. The
    // rejection comes first, because the throw ends the callback.
    setTimeout(() => {
      Promise.reject(new Error('rejected'));
      throw new TypeError('thrown');
    });
    document.body.append('???UI.text???');
    document.querySelector('button')?.setAttribute('aria-label', '???UI.label???');
    await fetch('/api/nowhere');
  });
  await page.getByText('Internal error: rejected').waitFor();
});

it.each([
  { as: 'demo', phone: 'android' },
  { as: 'ben', phone: 'ios' },
  { pointOfSale: 'shop-pos' },
] as const)('taps the element in front, and loads the data of its user: %o', async (options) => {
  const app = await start({ ...options, fixture: 'greetingTrial' });
  await app.openTrial('Yes');
  await app.fill('Name', 'Dana');
  await app.tap('Yes');
  await app.see('Greet?');
  await app.tap('Yes');
  await app.seeNotice('Hello, Dana');
  await app.screenshot('greeting');
  await app.back();
  expect(await app.field('Name').count()).toBe(0);
  // Moves the starting point for the next `requests()`, so the last check can't match an earlier
  // load.
  await app.requests();
  await app.beginToOpen('LOAD_GENERAL_DATA');
  await app.until();
  expect(await app.requests()).toContain('GET /mobile/data-for-user');
});
