import { Channel } from '../Channel';

/** cordova-plugin-network-information */
export class NetworkStatus {
  private type = 'wifi';
  private readonly types = new Channel(() => this.change(this.type));

  getConnectionInfo(): Channel {
    return this.types;
  }

  /** To "none", "wifi" or "4g". */
  change(type: string): void {
    this.type = type;
    this.types.send(type);
  }
}
