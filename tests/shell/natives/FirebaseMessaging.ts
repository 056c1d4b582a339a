import type { Platform } from '../../../demo/phone/PretendFileSystem';
import { Channel } from '../Channel';

const REFUSED = 'Notifications permission is not granted';

/** cordova-plugin-firebase-messaging */
export class FirebaseMessaging {
  isAllowed = true;
  /** How many messages the system shows, as the number on the application's icon says. */
  badge = 0;
  private token = 'first token';
  private readonly messages = new Channel();
  private readonly tappedMessages = new Channel(() => this.sendWaiting());
  private refreshes = new Channel();
  /** Its tap started the application. */
  private waiting: object | undefined;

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

  /** On iOS a listener hears of one change. */
  onTokenRefresh(): Channel {
    this.refreshes = new Channel();
    return this.refreshes;
  }

  clearNotifications(): void {}

  setBadge(count: number): void {
    this.badge = count;
  }

  // What the service and the user do

  changeToken(token: string): void {
    this.token = token;
    this.refreshes.send(token);
    if (this.platform === 'ios') this.refreshes.close();
  }

  tap(message: object): void {
    this.waiting = { ...message, 'google.message_id': '0:1', 'google.sent_time': Date.now() };
    if (this.tappedMessages.isOpen) this.sendWaiting();
  }

  private sendWaiting(): void {
    if (this.waiting) this.tappedMessages.send(this.waiting);
    this.waiting = undefined;
  }
}
