import { type BluetoothDevice, type BluetoothPlugin, host } from '@/host/HostLibrary';
import { ErrorCode } from '@/rest/model/errors/ErrorCode';
import { askDevice, succeeds } from './askDevice';

// These functions aren't part of `DeviceHelper`, so that the application starts without loading them. Errors are thrown
// as a `PlatformException`.

/** The plugin's text when the user has refused the permission that Android asks for before a search. */
const LOCATION_REFUSAL = 'Location permission is required to discover unpaired devices.';

type Question<T> = (
  plugin: BluetoothPlugin,
  done: (value: T) => void,
  failed: (reason: unknown) => void,
) => void;

/** The identifier of a device: its UUID on iOS, its address on Android. */
export function getDeviceIdentifier(device: BluetoothDevice | null | undefined): string | null {
  return (host.isIos() ? device?.uuid : device?.address) ?? null;
}

export function isBluetoothEnabled(): Promise<boolean> {
  return succeeds(askPlugin((plugin, done, failed) => plugin.isEnabled(done, failed)));
}

/** Has the phone ask the user to turn Bluetooth on; resolves to false when they refuse. */
export function enableBluetooth(): Promise<boolean> {
  return succeeds(askPlugin((plugin, done, failed) => plugin.enable(done, failed)));
}

/** Lists the paired devices. */
export function listBluetoothDevices(): Promise<readonly BluetoothDevice[]> {
  return askPlugin((plugin, done, failed) => plugin.list(done, failed));
}

/** Searches for devices that aren't paired. Only Android supports this: elsewhere the search ends at once. */
export async function discoverBluetoothDevices(
  onFound: (device: BluetoothDevice | null) => void,
): Promise<void> {
  if (!host.isAndroid()) return;
  clearBluetoothDiscovery();
  host.bluetoothSerial?.setDeviceDiscoveredListener(onFound);
  await askPlugin<unknown>((plugin, done, failed) =>
    plugin.discoverUnpaired(done, (reason) =>
      failed(reason === LOCATION_REFUSAL ? ErrorCode.ACCESS_COARSE_LOCATION_PERMISSION_ERROR : reason),
    ),
  );
}

export function clearBluetoothDiscovery(): void {
  if (host.isAndroid()) host.bluetoothSerial?.clearDeviceDiscoveredListener();
}

/** Does nothing if a connection exists already. */
export async function connectBluetooth(target: string): Promise<void> {
  if (await succeeds(askPlugin((plugin, done, failed) => plugin.isConnected(done, failed)))) return;
  await askPlugin((plugin, done, failed) => plugin.connect(target, done, failed));
}

/** Sends the data in packets, each once the previous one was written. Throws if they are no longer wanted. */
export async function writeBluetooth(
  data: Uint8Array,
  packetSize: number,
  isWanted: () => boolean,
): Promise<void> {
  for (let start = 0; start < data.length; start += packetSize) {
    if (!isWanted()) throw new Error('Given up');
    const packet = data.subarray(start, start + packetSize);
    await askPlugin((_, done, failed) => host.writeToBluetoothDevice(packet, done, failed));
  }
}

export function disconnectBluetooth(): Promise<void> {
  return askPlugin((plugin, done, failed) => plugin.disconnect(done, failed));
}

function askPlugin<T = void>(question: Question<T>): Promise<T> {
  return askDevice<T>(({ onSuccess, onFailure }) => {
    if (host.bluetoothSerial)
      question(host.bluetoothSerial, onSuccess, (reason) => onFailure(String(reason)));
    else onFailure(String(ErrorCode.INVOCATION_NOT_SUPPORTED));
  });
}
