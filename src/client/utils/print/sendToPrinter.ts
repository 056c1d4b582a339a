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

/** Prints the bytes. An error has the code of the step that failed: connecting, sending or disconnecting. */
export async function sendToPrinter(bytes: Uint8Array, printer: BluetoothDevice): Promise<void> {
  await connectBluetooth(getTarget(printer)).catch(failWith(ErrorCode.BT_UNABLE_TO_CONNECT));
  try {
    await writeBluetooth(bytes, getPacketSize());
  } catch {
    // Close the broken connection: the next print would use it, even for another printer.
    disconnectBluetooth().catch(() => {});
    throw new PlatformException(ErrorCode.BT_ERROR_SENDING_DATA);
  }
  await pause(DRAIN_TIME);
  await disconnectBluetooth().catch(failWith(ErrorCode.BT_UNABLE_TO_DISCONNECT));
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
