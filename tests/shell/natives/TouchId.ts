import type { Platform } from '../../../demo/phone/PretendFileSystem';

/** cordova-plugin-keychain-touch-id: its answer names no kind that the application knows, which leaves biometrics off. */
export class TouchId {
  constructor(private readonly platform: Platform) {}

  isAvailable(): string | undefined {
    return this.platform === 'android' ? 'YES' : undefined;
  }
}
