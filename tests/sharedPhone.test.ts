import { expect, it } from 'vitest';
import type * as Core from '@/client/main';
import { DevicePins } from '../demo/server/features/devices/devicePins';
import { type App, journey } from './journey';
import { holdAnswer } from './journey/paying';

declare const core: typeof Core;

const { start } = journey();

/** What the phone keeps for its current user, and as a point of sale. */
const kept = (app: App) =>
  app.page.evaluate(() => {
    const { Configuration } = core;
    const { deviceActivation, pinResult, deviceName, ...others } = Configuration.getSettings();
    return {
      trust: deviceActivation?.device?.id ?? null,
      pin: pinResult?.principal ?? null,
      deviceName,
      logsInByItself: others.autoLoginWithTrustedDevice,
      finger: others.storedLoginPasswordType,
      till: Configuration.getPosEntry().accessClientOwnerId,
    };
  });

/** Each sends one request, whose response changes what the phone keeps for the shop. */
const ERRANDS: Record<'set' | 'removed', [address: RegExp, (app: App) => Promise<void>][]> = {
  set: [
    [
      /\/device-pins$/,
      async (app) => {
        await app.open('PIN_CONFIGURATION');
        await app.press(...'2580', 'Next', ...'2580', 'Next');
        await app.fill('Password', '1234');
        await app.tap('Submit');
      },
    ],
    [
      /\/devices\/activate$/,
      async (app) => {
        await app.open('TRUSTED_DEVICE_ACTIVATION');
        await app.tap('Next');
        await app.field('Confirmation code').waitFor();
        await app.fill('Confirmation code', app.server.bank.outbox.lastCode());
        await app.tap('Submit');
      },
    ],
    [
      /\/clients\/activate/,
      async (app) => {
        await app.open('POS_ASSIGN');
        await app.fill('Activation code', '0815');
        await app.tap('Assign POS');
      },
    ],
  ],
  removed: [],
};

async function sendAll(app: App, errands: (typeof ERRANDS)['set']) {
  const answers = [];
  for (const [address, run] of errands) {
    const answer = await holdAnswer(app, address);
    await Promise.all([app.page.waitForRequest(address), run(app)]);
    await app.open('HELP');
    answers.push(answer);
  }
  return answers;
}

async function chooseUser(app: App, name: string): Promise<void> {
  await app.tap('Select or remove user');
  await app.tap(name);
}

const MOMENTS: Record<string, (app: App) => Promise<unknown>> = {
  'has left the pages': async () => {},
  'has logged out, and another one is chosen': async (app) => {
    await app.openLogin();
    await chooseUser(app, 'Ben Okafor');
  },
  'has logged out, and another one is logged in': (app) => app.logIn('ben'),
};

it.each(Object.entries(MOMENTS))('keeps secrets for the member who %s', async (_, leave) => {
  const app = await start({ as: 'ben' });
  app.server.bank.members.get('ben').devicePins.set('own', 'salt2580');
  await app.page.evaluate(() => {
    core.Configuration.setPinResult({ principal: 'own', pin: { id: '77' } });
    core.Configuration.setDeviceName('Own');
  });
  await app.trustDevice('ben');
  const own = await kept(app);
  await app.logIn('shop');
  const answers = await sendAll(app, ERRANDS.set);
  await leave(app);
  for (const answer of answers) answer.deliver();
  await app.untilQuiet();

  await app.logIn('ben');
  const { members } = app.server.bank;
  const shop = members.get('shop');
  expect(await kept(app)).toEqual({ ...own, till: shop.id });
  await app.restart();
  await app.logIn('shop');
  expect(await kept(app)).toMatchObject({
    trust: [...shop.trustedDevices.keys()][0],
    pin: app.server.bank.use(DevicePins).all[0]?.principal,
    till: shop.id,
  });
});
