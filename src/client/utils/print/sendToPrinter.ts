import {
  connectBluetooth,
  disconnectBluetooth,
  getDeviceIdentifier,
  writeBluetooth,
} from '@/client/utils/device/bluetooth';
import { type BluetoothDevice, host } from '@/host/HostLibrary';
import { ErrorCode } from '@/rest/model/errors/ErrorCode';
import { PlatformException } from '@/rest/model/errors/exceptions';
import { pause } from '@/utils/pause';
import { getPacketSize } from './printerOptions';

/**
 * How long to wait before disconnecting, in ms. A write ends before the printer has received everything: disconnecting
 * at once would cut the receipt short.
 */
const DRAIN_TIME = 1000;

/** How long later prints wait for the end of a print, in ms: the phone may never respond. */
const LONGEST_PRINT = 20_000;

/** Resolves when the next print may start. */
let nextTurn: Promise<unknown> = Promise.resolve();
/** Identifies the print that uses the connection. One that took too long must neither send nor disconnect any more. */
let current: object | null = null;

/**
 * Prints the bytes after the end of the former print, unless this one is cancelled meanwhile. An error has the code of
 * the step that failed: connecting, sending or disconnecting.
 */
export function sendToPrinter(
  bytes: Uint8Array,
  printer: BluetoothDevice,
  isCancelled: () => boolean,
): Promise<void> {
  const turn = nextTurn;
  const print = turn.then(async () => {
    if (isCancelled()) return;
    if (current) closeConnection();
    const job = {};
    current = job;
    await send(bytes, printer, () => current === job).finally(() => {
      if (current === job) current = null;
    });
  });
  nextTurn = turn.then(() => Promise.race([print.catch(() => {}), pause(LONGEST_PRINT)]));
  return print;
}

async function send(bytes: Uint8Array, printer: BluetoothDevice, isCurrent: () => boolean): Promise<void> {
  await connectBluetooth(getTarget(printer)).catch(failWith(ErrorCode.BT_UNABLE_TO_CONNECT));
  try {
    await writeBluetooth(bytes, getPacketSize(), isCurrent);
  } catch {
    // The next print would use the broken connection, even for another printer.
    if (isCurrent()) closeConnection();
    throw new PlatformException(ErrorCode.BT_ERROR_SENDING_DATA);
  }
  await pause(DRAIN_TIME);
  if (isCurrent()) await disconnectBluetooth().catch(failWith(ErrorCode.BT_UNABLE_TO_DISCONNECT));
}

function closeConnection(): void {
  disconnectBluetooth().catch(() => {});
}

function getTarget(printer: BluetoothDevice): string {
  const ble = host.printSettings?.ble;
  const channels = host.isIos()
    ? [ble?.serviceUUID, ble?.txCharacteristicUUID, ble?.rxCharacteristicUUID]
    : [];
  return [getDeviceIdentifier(printer), ...channels].join(',');
}

function failWith(code: ErrorCode): () => never {
  return () => {
    throw new PlatformException(code);
  };
}
