import { PretendCardReader } from '../../../demo/phone/PretendCardReader';
import type { Platform } from '../../../demo/phone/PretendFileSystem';

/** Stands in for the application's own device plugin, which isn't published. It responds as the application expects. */
export class MobilePlugin {
  readonly reader = new PretendCardReader(() => {});
  /** How long the phone takes to report its text size, in ms. */
  textZoomDelay = 0;

  constructor(private readonly platform: Platform) {}

  isSupportNfc(): string {
    return String(this.platform === 'android');
  }

  isSupportCamera(): string {
    return 'true';
  }

  isSupportBluetooth(): string {
    return 'true';
  }

  async getTextZoom(): Promise<string> {
    await new Promise((done) => setTimeout(done, this.textZoomDelay));
    return '100';
  }

  setDebug(): void {}

  hideKeyBoard(): void {}

  openSettings(): void {}

  disableScreenCapture(): string {
    return 'true';
  }

  startExternalAuthenticate(keyNumber: number): Promise<string> {
    return this.reader.startExternalAuthenticate(keyNumber);
  }

  finishExternalAuthenticate(challenge: string, sessionKey: string): string {
    return this.reader.finishExternalAuthenticate(challenge, sessionKey);
  }
}
