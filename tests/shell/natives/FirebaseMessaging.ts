import type { Platform } from '../../../demo/phone/PretendFileSystem';
import { Channel } from '../Channel';

const REFUSED = 'Notifications permission is not granted';

/** cordova-plugin-firebase-messaging */
export class FirebaseMessaging {
  isAllowed = true;
  /** The number on the application's icon. */
  badge = 0;
  private token = 'first token';
  private sentMessages = 0;
  private readonly messages = new Channel();
  private readonly tappedMessages = new Channel(() => this.sendStartMessage());
  private refreshes = new Channel();
  /** The message whose tap started the application. Android delivers it at each start, until another replaces it. */
  private startMessage: object | undefined;

  constructor(private readonly platform: Platform) {}

  requestPermission(): void {
    if (!this.isAllowed) throw REFUSED;
  }

  getToken(): string {
    return this.token;
  }

  onMessage(): Channel {
    return this.messages;
  }

  onBackgroundMessage(): Channel {
    return this.tappedMessages;
  }

  /** On iOS, a listener is called only for the next change of the token. */
  onTokenRefresh(): Channel {
    this.refreshes = new Channel();
    return this.refreshes;
  }

  clearNotifications(): void {}

  setBadge(count: number): void {
    this.badge = count;
  }

  // For tests: what the push service and the user do

  changeToken(token: string): void {
    this.token = token;
    this.refreshes.send(token);
    if (this.platform === 'ios') this.refreshes.close();
  }

  /** The user taps a message while the application is in the background. */
  tap(message: object): void {
    this.tappedMessages.send(this.address(message));
  }

  /** The user taps a message while the application isn't running: the next start delivers it. */
  startBy(message: object): void {
    this.startMessage = this.address(message);
  }

  private sendStartMessage(): void {
    if (this.startMessage) this.tappedMessages.send(this.startMessage);
    if (this.platform === 'ios') this.startMessage = undefined;
  }

  private address(message: object): object {
    this.sentMessages += 1;
    return { ...message, 'google.message_id': `0:${this.sentMessages}`, 'google.sent_time': Date.now() };
  }
}
