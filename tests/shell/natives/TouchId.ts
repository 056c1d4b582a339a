import type { Platform } from '../../../demo/phone/PretendFileSystem';

/** cordova-plugin-keychain-touch-id: it reports no kind of biometrics that the application knows, so they stay off. */
export class TouchId {
  constructor(private readonly platform: Platform) {}

  isAvailable(): string | undefined {
    return this.platform === 'android' ? 'YES' : undefined;
  }
}
