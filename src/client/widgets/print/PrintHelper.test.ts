/*
 * Runs `PrintHelper` against a simulated phone and printer, and checks the Bluetooth calls, the
 * popup and the errors shown. `print` resolves once the popup is up, while the sending goes on, so
 * the tests advance a fake clock to reach each later stage. The import above the others loads the
 * receipt builder ahead, so that the on-demand import in `print` finds it ready.
 */
import '@/client/utils/print/CommandBuilder';
import { afterEach, expect, test, vi } from 'vitest';
import { openShell } from '@/client/ui/testing/openShell';
import { shell } from '@/client/utils/shell';
import { Configuration } from '@/client/utils/store/Configuration';
import { startPhone } from '../../../../demo/phone/startPhone';
import { PrintHelper } from './PrintHelper';

const BLE = { packetSize: 100, serviceUUID: 'S', txCharacteristicUUID: 'T', rxCharacteristicUUID: 'R' };
/** The number of bytes that are sent before each receipt. */
const START_BYTES = 7;

// The fake clock is global, so it would otherwise stay in place for the next test.
afterEach(() => vi.useRealTimers());

/**
 * Fake timers come first, so that whatever the shell and the phone schedule runs on the fake
 * clock. `sent` lists the first argument of each call to one Bluetooth operation.
 */
function prepare(platform: 'android' | 'ios', ble = BLE) {
  vi.useFakeTimers();
  const { errors } = openShell();
  const phone = startPhone(platform);
  Object.assign(window, { printSettings: { ble } });
  Configuration.setUserPrintSettings({ currentPrinter: { ...phone.printer.paired[0] } });
  const sent = (operation: string) =>
    phone.calls.filter(({ name }) => name === `bluetoothSerial.${operation}`).map(({ values }) => values[0]);
  return { phone, errors, sent };
}

/**
 * `length` is the total that reaches the printer: for 250, the text has 243 characters and the
 * start bytes add 7.
 */
const print = (length: number) =>
  PrintHelper.print((builder) => builder.addText('x'.repeat(length - START_BYTES), false));

/**
 * Taps the first button in the open dialog, which is the cancel button in the printing popup.
 * Without a dialog nothing happens.
 */
const cancel = () => document.querySelector<HTMLElement>('[role=dialog] button')?.click();

// With packets of 100, iOS splits 250 bytes into 100, 100 and 50. A packet size of 0 means one
// write of 250, and Android sends one write whatever the size. The iOS target also carries the
// three UUIDs after the device.
test.each([
  ['ios', 100, [100, 100, 50], /^[\dA-F-]+,S,T,R$/],
  ['ios', 0, [250], /,S,T,R$/],
  ['android', 100, [250], /^[\d:]+$/],
] as const)(
  '%s with packets of %i writes %j, once for a double tap',
  async (platform, packetSize, lengths, target) => {
    const { sent, errors } = prepare(platform, { ...BLE, packetSize });
    await Promise.all([print(250), print(250)]);
    // The connection has to stay open for a full second: at 999 ms nothing is disconnected and the
    // popup still stands, and 1 ms later both have changed.
    await vi.advanceTimersByTimeAsync(999);
    expect(sent('connect')).toEqual([expect.stringMatching(target)]);
    expect(sent('write')).toMatchObject(lengths.map((length) => expect.objectContaining({ length })));
    expect([sent('disconnect').length, shell().popups.isShowing()]).toEqual([0, true]);
    await vi.advanceTimersByTimeAsync(1);
    expect([sent('disconnect').length, shell().popups.isShowing(), errors]).toEqual([1, false, []]);
  },
);

// 600 bytes in packets of 100 make six writes, so the last column shows how far each print got:
// none, the first, half or all.
test.each([
  ['out of reach', 900, 0],
  ['refuses', 902, 1],
  ['stops halfway', 902, 3],
  ['ready', 901, 6],
] as const)('a printer that is "%s" and never disconnects leads to error %i', async (state, code, writes) => {
  const { phone, sent, errors } = prepare('ios');
  phone.printer.state = state;
  phone.answers['bluetoothSerial.disconnect'] = { error: 'Busy' };
  await print(600);
  await vi.advanceTimersByTimeAsync(1000);
  expect(errors).toMatchObject([{ code }]);
  expect([sent('write').length, shell().popups.isShowing()]).toEqual([writes, false]);
});

test('shows no error that occurs after the user has cancelled', async () => {
  const { phone, errors } = prepare('android');
  // The write fails after 500 ms, long after the cancel, so the error arrives when nobody waits
  // for it.
  phone.answers['bluetoothSerial.write'] = { late: 500, error: 'Lost' };
  await print(50);
  cancel();
  await vi.advanceTimersByTimeAsync(2000);
  expect(errors).toEqual([]);
});

test.each(['isEnabled', 'enable', 'isConnected', 'connect', 'write', 'disconnect'] as const)(
  'a phone that never responds to "%s" can be cancelled, and prints the next receipt',
  async (operation) => {
    const { phone, sent, errors } = prepare('android');
    // The phone is asked to enable Bluetooth only if it is off, so this case has to report that
    // first.
    if (operation === 'enable') phone.answers['bluetoothSerial.isEnabled'] = { error: 'Off' };
    phone.answers[`bluetoothSerial.${operation}`] = 'never';
    void print(50);
    await vi.advanceTimersByTimeAsync(2000);
    expect(shell().popups.isShowing()).toBe(true);
    cancel();
    for (const name of Object.keys(phone.answers)) delete phone.answers[name];
    // The cancelled print may have written already, as in the "write" case, so only the writes
    // after this point count.
    const before = sent('write').length;
    await print(60);
    await vi.advanceTimersByTimeAsync(20_000);
    expect([sent('write').length - before, shell().popups.isShowing(), errors]).toEqual([1, false, []]);
  },
);

test.each(['ios', 'android'] as const)(
  'on %s, a receipt waits for the paper of the one that was cancelled, and is not printed if cancelled meanwhile',
  async (platform) => {
    const { phone, errors } = prepare(platform);
    const papers: number[] = [];
    const { printer } = phone;
    const disconnect = printer.disconnect.bind(printer);
    // Notes how many bytes the printer holds at each disconnect, which gives the length of each
    // paper.
    vi.spyOn(printer, 'disconnect').mockImplementation(() => {
      papers.push(printer.bytes.length);
      disconnect();
    });
    phone.answers['bluetoothSerial.write'] = { late: 100 };
    // After 150 ms the first receipt is still connected, so cancelling just hides its popup and it
    // prints in full. The second, of 450 bytes, is cancelled while it waits and never prints. This
    // leaves papers of 350 and 250.
    for (const length of [350, 450]) {
      await print(length);
      await vi.advanceTimersByTimeAsync(150);
      cancel();
    }
    await print(250);
    await vi.advanceTimersByTimeAsync(5000);
    expect([papers, shell().popups.isShowing(), errors]).toEqual([[350, 250], false, []]);
  },
);
