/*
 * Drives the print settings page in a browser, with a simulated phone whose printer and Bluetooth
 * answers the tests set through onPhone. The first test is one long path, in which later steps
 * need the printer chosen and saved earlier: it goes from Bluetooth being off to printed paper,
 * then to a printer out of reach and its removal. The other two cover a refused search permission
 * and an iPhone that has no paired printers.
 */
import { expect, test } from 'vitest';
import { journey } from './journey';

const { start } = journey();

test('a shop finds its printer, prints the test page with its own footer, and removes the printer', async () => {
  const app = await start({ as: 'shop', phone: 'android' });
  await app.onPhone(({ printer }) => {
    printer.isBluetoothOn = false;
    // The search now also reports a device that has an address but no name, and the paired
    // printers a second time. The popup must still offer just two choices.
    printer.unpaired.push({ address: '00:00:00:00:00:01' }, ...printer.paired);
  });
  await app.open('PRINT_SETTINGS');
  await app.screenshot('settings-empty');
  await app.tap('No printer defined');
  await app.tapOnPhone('Refuse');
  await app.seeNotice('Bluetooth is disabled');
  await app.screenshot('bluetooth-off');
  await app.tap('Close');
  await app.tap('No printer defined');
  await app.tapOnPhone('Accept');
  await app.tap('Market stall printer');
  expect(await app.popup.getByRole('radio').count()).toBe(2);
  await app.screenshot('printers');
  await app.tap('Confirm');
  await app.screenshot('settings-chosen');
  await app.tap('Print test page');
  // A printer that is chosen but not yet saved can't print: the tap gives this notice instead of
  // paper.
  await app.seeNotice('must be saved');

  await app.tap('Use custom footer');
  await app.fill('Receipt footer', 'Tot ziens, café €');
  await app.tap('Save settings');
  await app.seeNotice('Settings saved');
  // Leaving the page and opening it again shows the stored settings rather than what was left in
  // the form.
  await app.open('INFORMATION');
  await app.open('PRINT_SETTINGS');
  await app.screenshot('settings-saved');
  // The popup closes by itself: the clock is stopped until the test has seen it.
  await app.page.clock.install();
  // pauseAt can only jump forward, so the moment has to lie ahead of the page's clock.
  await app.page.clock.pauseAt(Date.now() + 60_000);
  await app.button('Print test page').click();
  await app.see('Please wait while print finishes...');
  await app.page.clock.resume();
  await app.screenshot('printing');
  await app.see('Tear off');
  await app.screenshot('paper');
  await app.tapOnPhone('Tear off');
  const lines = await app.onPhone(({ printer }) => printer.lines);
  // Empty lines and the first remaining line are dropped, so the list starts at the title. The
  // paper is 32 characters wide: "Long value that does not fit on" takes 31, so "one" moves to the
  // next line.
  expect(lines.filter(Boolean).slice(1)).toEqual([
    'Transaction receipt',
    'From:                  Payer One',
    'To:                 Receiver One',
    'Amount:                   10.43$',
    expect.stringMatching(/^Date: .*2018/),
    'Transaction number:    TX-408-QB',
    'Short field:         Short value',
    'Long field: ',
    'Long value that does not fit on',
    'one line is shown on multiple',
    'lines',
    '─'.repeat(32),
    'Tot ziens, café €',
    '─'.repeat(32),
  ]);

  // A search that finds no printers leaves the stored printer as it is.
  await app.onPhone(({ printer }) => Object.assign(printer, { state: 'out of reach', paired: [] }));
  await app.tap('Market stall printer');
  await app.see(/No printers could be found/);
  await app.tap('Close');
  await app.tap('Print test page');
  await app.seeNotice('Unable to connect to the printer');
  await app.tap('Remove printer');
  await app.seeNotice('has been removed');
  // count() doesn't wait, so the notice has to be seen first.
  expect(await app.button('Print test page').count()).toBe(0);
});

test('offers paired printers also to those who refuse the permission to search for others', async () => {
  const app = await start({ as: 'shop', phone: 'android' });
  await app.onPhone(({ answers }) => {
    answers['bluetoothSerial.discoverUnpaired'] = {
      error: 'Location permission is required to discover unpaired devices.',
    };
  });
  await app.open('PRINT_SETTINGS');
  await app.tap('No printer defined');
  await app.seeNotice('in order to display Bluetooth scan results');
  await app.screenshot('search-refused');
  await app.press('Counter printer', 'Confirm', 'Save settings');
  await app.seeNotice('Settings saved');
  await app.see('Counter printer');
});

test('an iPhone without paired printers says that it found none', async () => {
  const app = await start({ as: 'shop', phone: 'ios', width: 320 });
  await app.onPhone(({ printer }) => Object.assign(printer, { paired: [] }));
  await app.open('PRINT_SETTINGS');
  await app.tap('No printer defined');
  await app.see(/No printers could be found/);
  await app.screenshot('none-found');
});
