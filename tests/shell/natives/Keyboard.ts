import { Channel } from '../Channel';

/** Pretends the native side of cordova-plugin-ionic-keyboard on Android. */
export class Keyboard {
  private readonly heights = new Channel((heights) => heights.send('OK'));

  init(): Channel {
    return this.heights;
  }

  show(height: number): void {
    this.heights.send(`S${height}`);
  }

  hide(): void {
    this.heights.send('H');
  }
}
