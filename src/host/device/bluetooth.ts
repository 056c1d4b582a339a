/*
 * Hands bytes to the Bluetooth plugin as a plain number array, or fails with `NOT_SUPPORTED`
 * without one.
 */
import { state } from '../state';
import { NOT_SUPPORTED } from './answerWith';

export function writeToBluetoothDevice(
  data: Uint8Array,
  success: () => void,
  failure: (reason: unknown) => void,
): void {
  if (state.bluetoothSerial) state.bluetoothSerial.write([...data], success, failure);
  else failure(NOT_SUPPORTED);
}
