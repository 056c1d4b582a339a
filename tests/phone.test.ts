/*
 * Exercises the phone services that the app relies on, with a pretend phone or a plain browser in
 * place of a device. Taps on the `phoneTrial` pages start a service, `tapOnPhone` answers on the
 * phone's side, and a notice reports the result; `onPhone` looks at the phone's state directly.
 * Other tests call the global functions by name inside the page, or start the app with a card. QR
 * codes are decoded from what is displayed, so their content is compared and not their looks.
 */
import { readFile } from 'node:fs/promises';
import { expect, test } from 'vitest';
import { journey } from './journey';
import { readQrCode } from './readQrCode';

const { start } = journey();

test('codes of the application and the demonstration can be read, and a browser downloads its printout', async () => {
  const app = await start({ as: 'demo', fixture: 'phoneTrial' });
  await app.openTrial('Codes');
  await expect.poll(() => readQrCode(app.page.locator('.drawn'))).toBe('Zoë Müller 0042');
  // Besides quotes and brackets the text contains `$&`, which `String.replace` would expand to the
  // matched text if it were used as a replacement.
  await expect
    .poll(() => readQrCode(app.page.locator('.served')))
    .toBe('https://bank.example/pay?to=shop&description="<$&>"');
  expect(await app.page.locator('.drawn svg').boundingBox()).toMatchObject({ width: 195, height: 195 });

  await app.openTrial('Services');
  // The wait for the download starts together with the tap, since an event that fires before
  // anyone listens would be missed.
  const [download] = await Promise.all([app.page.waitForEvent('download'), app.tap('Print')]);
  expect(download.suggestedFilename()).toBe('print.bin');
  expect(await readFile(await download.path(), 'hex')).toBe('1b401b74101c2e1b61001b21001d210048690a0a0a0a0a');
});

test('the pretend phone is worked by taps alone', async () => {
  const app = await start({ as: 'demo', phone: 'android', fixture: 'phoneTrial' });
  await app.openTrial('Services');
  await app.tap('Scan');
  await app.screenshot('scan');
  await app.scan('ben');
  await app.seeNotice('Got ben');
  await app.tap('Scan');
  await app.tapOnPhone('Cancel');
  await app.seeNotice('Got nothing');

  // The pretend phone in a second tab can scan the codes that the first tab shows.
  const other = await app.page.context().newPage();
  await other.goto(app.page.url());
  await other.locator('#pretendPhone').waitFor({ state: 'attached' });
  await app.openTrial('Codes');
  // Not awaited yet: the promise settles when a code has been picked, which happens two steps
  // further down. Awaiting it here would block the test.
  const scanned = other.evaluate('new Promise((success) => scan(false, { success }))');
  await other.getByRole('button', { name: 'Zoë Müller 0042' }).waitFor();
  await other.getByRole('button', { name: /pay\?to=shop/ }).click();
  expect(await scanned).toContain('description="<$&>"');
  await other.close();

  await app.openTrial('Services');
  await app.tap('Share');
  await app.see('https://a.example');
  await app.tapOnPhone('Done');
  await app.tap('Locate');
  await app.seeNotice(/Got \{"latitude":[\d.]+,"longitude":[\d.]+\}/);

  await app.tap('Read');
  await app.screenshot('listening');
  await app.tapOnPhone('Open the pretend phone');
  await app.screenshot('drawer');
  await app.tapOnPhone('Bus ticket');
  await app.seeNotice('109');

  await app.tapOnPhone('Open the pretend phone');
  // With both switches off, the services must fail with a notice. Tapping the NFC notice leads to
  // a question that turns the reader on again, while the location stays refused.
  await app.page.getByLabel('NFC', { exact: true }).uncheck();
  await app.page.getByLabel('Location').uncheck();
  await app.tapOnPhone('Close');
  await app.tap('Read');
  await app.seeNotice('NFC is disabled');
  await app.tap(app.notice);
  await app.tapOnPhone('Accept');
  await expect.poll(() => app.onPhone((phone) => phone.reader.isOn)).toBe(true);
  await app.tap('Locate');
  await app.seeNotice(/permission/i);
});

test("the installation's own scripts reach files, photos and codes by their names", async () => {
  const app = await start({ phone: 'ios' });
  // The wrapper lets a script use `await` and hand its result back with `return`.
  const run = (script: string) => app.page.evaluate(`(async () => { ${script} })()`);
  // Kept on `globalThis` because each `run` has its own scope. `ask` is for operations that take
  // two separate callbacks at the end, `call` for those that take one object with both.
  await run(`
    globalThis.ask = (operation, ...values) =>
      new Promise((success, error) => operation(...values, success, error));
    globalThis.call = (operation, ...values) =>
      new Promise((success, error) => operation(...values, { success, error }));
  `);
  // Folders in the path don't count: what is written to `../other/notes.txt` is found as
  // `notes.txt` and as `/notes.txt`.
  expect(
    await run(`
      await ask(writeFile, true, '../other/notes.txt', 'kept');
      const { name } = await ask(requestFile, true, 'notes.txt');
      return [name, await ask(readFile, true, '/notes.txt')];
    `),
  ).toEqual(['notes.txt', 'kept']);

  // The content is passed as base64 and stored decoded, and the name loses its folder and gains
  // `.pdf`.
  await run(`await call(saveBase64AsPDF, '../Receipt', btoa('%PDF-1'), 'application/pdf')`);
  expect(await app.onPhone((phone) => phone.files.read('Receipt.pdf'))).toBe('%PDF-1');

  // Either callback of `scaleImage` resolves the promise, so the result tells which one ran: a
  // side of 20 yields a JPEG, while 5000 ends in the second callback.
  expect(
    await run(`
      const { url, size } = await call(doTakePicture, 1200, 1200);
      const photo = await call(getFile, url);
      const scale = (side) => new Promise((done) =>
        scaleImage(photo, side, side, 80, ({ type }) => done(type), () => done('kept')));
      return [photo.size === size, await scale(20), await scale(5000)];
    `),
  ).toEqual([true, 'image/jpeg', 'kept']);

  await run(`document.querySelector('main').replaceChildren(Object.assign(document.createElement('div'), { id: 'code' }));
    generateQrCode(document.getElementById('code'), 'ben')`);
  await expect.poll(() => readQrCode(app.page.locator('#code'))).toBe('ben');
});

test('a card that starts a point of sale is read before the first page, and the reading can be cancelled', async () => {
  const app = await start({ pointOfSale: 'shop-pos', phone: 'android' });
  // An init script runs in each new document, so it also takes effect in the load that the card
  // triggers. The answer `never` keeps the reading pending, which leaves time to cancel it.
  await app.page.addInitScript(() =>
    document.addEventListener('deviceready', () => {
      Reflect.get(window, 'pretendPhone').answers['mobilePlugin.startExternalAuthenticate'] = 'never';
    }),
  );
  await Promise.all([app.page.waitForEvent('load'), app.onPhone((phone) => phone.startWithCard('ben'))]);
  await app.popup.waitFor();
  await app.screenshot('start-card');
  await app.tap('Cancel');
  // Cancelling must not leave the app stuck: it has to finish starting without the card.
  await app.untilStarted();
});
