import type { BluetoothDevice } from '@/host/HostLibrary';
import { type PrintedLine, readPaper } from './readPaper';

export const PRINTER_STATES = ['ready', 'out of reach', 'refuses', 'stops halfway'] as const;

/** How many bytes a printer in the state "stops halfway" accepts. */
const HALFWAY = 250;

const PAIRED: BluetoothDevice = {
  name: 'Counter printer',
  address: '00:11:22:33:44:55',
  uuid: '6F1A0C52-0001-4B7E-8D20-001122334455',
};
const UNPAIRED: BluetoothDevice = { name: 'Market stall printer', address: '00:11:22:33:44:66' };

/** Pretends the phone's Bluetooth and the receipt printers that it can connect to. */
export class PretendPrinter {
  isBluetoothOn = true;
  state: (typeof PRINTER_STATES)[number] = 'ready';
  paired = [PAIRED];
  /** The printers that a search for new devices finds. Only Android can search. */
  unpaired = [UNPAIRED];
  /** The bytes received over the last connection. */
  bytes: number[] = [];
  onDiscovered: ((device: BluetoothDevice) => void) | null = null;
  private connected = false;

  constructor(private readonly onPrinted: (paper: readonly PrintedLine[]) => void) {}

  /** The lines of the last print, as text. */
  get lines(): string[] {
    return readPaper(this.bytes).map(({ runs }) => runs.map(({ text }) => text).join(''));
  }

  discoverUnpaired(): readonly BluetoothDevice[] {
    const found = this.state === 'out of reach' ? [] : this.unpaired;
    for (const device of found) this.onDiscovered?.(device);
    return found;
  }

  isConnected(): void {
    if (!this.connected) throw 'Not connected.';
  }

  connect(target: string): void {
    const [id] = target.split(',');
    const isKnown = [...this.paired, ...this.unpaired].some(
      ({ address, uuid }) => id === address || id === uuid,
    );
    if (!this.isBluetoothOn || !isKnown || this.state === 'out of reach') throw 'Unable to connect to device';
    this.connected = true;
    this.bytes = [];
  }

  write(data: readonly number[]): void {
    this.isConnected();
    if (this.state === 'refuses') throw 'Write failed';
    this.bytes = this.bytes.concat(data);
    if (this.state === 'stops halfway' && this.bytes.length > HALFWAY) {
      this.bytes.length = HALFWAY;
      this.disconnect();
      throw 'Device connection was lost';
    }
  }

  disconnect(): void {
    if (this.connected && this.bytes.length > 0) this.onPrinted(readPaper(this.bytes));
    this.connected = false;
  }
}
