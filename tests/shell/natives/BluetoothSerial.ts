import { PretendPrinter } from '../../../demo/phone/PretendPrinter';
import { Channel } from '../Channel';

/** Pretends the native side of cordova-plugin-bluetooth-serial. */
export class BluetoothSerial {
  readonly printer = new PretendPrinter(() => {});
  private readonly discovered = new Channel();

  isEnabled(): void {
    if (!this.printer.isBluetoothOn) throw 'Bluetooth is disabled.';
  }

  enable(): void {
    this.printer.isBluetoothOn = true;
  }

  list(): unknown {
    return this.printer.paired;
  }

  setDeviceDiscoveredListener(): Channel {
    this.printer.onDiscovered = (device) => this.discovered.send(device);
    return this.discovered;
  }

  clearDeviceDiscoveredListener(): void {
    this.printer.onDiscovered = null;
  }

  discoverUnpaired(): unknown {
    return this.printer.discoverUnpaired();
  }

  isConnected(): void {
    this.printer.isConnected();
  }

  /** Returns a channel that stays open, because the real plugin later reports a lost connection through it. */
  connect(target: string): Channel {
    this.printer.connect(target);
    return new Channel((connection) => connection.send());
  }

  /** Prints the data. Cordova passes bytes as base64. */
  write(data: string | { data: string }): void {
    this.printer.write([...Buffer.from(typeof data === 'string' ? data : data.data, 'base64')]);
  }

  disconnect(): void {
    this.printer.disconnect();
  }
}
