import type { Platform } from '../../../demo/phone/PretendFileSystem';

/** cordova-plugin-secure-storage-echo */
export class SecureStorage {
  /** Android's store needs one. */
  hasScreenLock = true;
  readonly secrets = new Map<string, string>();

  constructor(private readonly platform: Platform) {}

  init(_service: string): void {
    if (this.platform === 'android' && !this.hasScreenLock) throw 'Device is not secure';
  }

  get(_service: string, key: string): string {
    const secret = this.secrets.get(key);
    if (secret !== undefined) return secret;
    throw this.platform === 'android' ? `Key [${key}] not found.` : 'Failure in SecureStorage.get()';
  }

  set(_service: string, key: string, value: string): string {
    this.secrets.set(key, value);
    return key;
  }

  remove(_service: string, key: string): string {
    this.secrets.delete(key);
    return key;
  }

  keys(): string[] {
    return [...this.secrets.keys()];
  }

  clear(): void {
    this.secrets.clear();
  }
}
