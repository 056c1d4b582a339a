import { NOT_SUPPORTED } from './answerWith';

type Done = () => void;
type Failed = (reason: unknown) => void;

const shell = globalThis as unknown as {
  readonly bluetoothSerial?: { write(data: readonly number[], done: Done, failed: Failed): void };
};

export function writeToBluetoothDevice(data: Uint8Array, success: Done, failure: Failed): void {
  if (shell.bluetoothSerial) shell.bluetoothSerial.write([...data], success, failure);
  else failure(NOT_SUPPORTED);
}
