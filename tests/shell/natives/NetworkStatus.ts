import { Channel } from '../Channel';

/** Pretends the native side of cordova-plugin-network-information. */
export class NetworkStatus {
  private type = 'wifi';
  private readonly types = new Channel(() => this.change(this.type));

  getConnectionInfo(): Channel {
    return this.types;
  }

  /** Changes the type of the connection: to "none", "wifi" or "4g". */
  change(type: string): void {
    this.type = type;
    this.types.send(type);
  }
}
