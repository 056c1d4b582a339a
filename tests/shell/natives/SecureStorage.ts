import { pause } from '@/utils/pause';
import type { Platform } from '../../../demo/phone/PretendFileSystem';

/** How long Android takes to make a pair of keys, in ms. */
const KEY_TIME = 500;

/** cordova-plugin-secure-storage-echo */
export class SecureStorage {
  readonly secrets = new Map<string, string>();
  /** Android's store needs one. */
  private hasScreenLock = true;
  /** Decrypt the secrets, and never leave the phone. */
  private hasKeys = false;
  private newestCall: object | undefined;

  constructor(private readonly platform: Platform) {}

  /** Without it, Android also forgets its keys. */
  setScreenLock(isOn: boolean): void {
    this.hasScreenLock = isOn;
    if (!isOn) this.hasKeys = false;
  }

  /** The secrets came with the backup of another phone. */
  loseKeys(): void {
    this.hasKeys = false;
  }

  async init(_service: string): Promise<void> {
    if (this.platform === 'ios' || this.hasKeys) return;
    if (!this.hasScreenLock) throw 'Device is not secure';
    const call = {};
    this.newestCall = call;
    await pause(KEY_TIME);
    // The plugin remembers one callback for all calls that wait for the keys.
    if (this.newestCall !== call) await new Promise(() => {});
    // For keys that are gone it makes new ones only when nothing is stored.
    this.hasKeys = this.secrets.size === 0;
  }

  get(_service: string, key: string): string {
    this.needKeys();
    const secret = this.secrets.get(key);
    if (secret !== undefined) return secret;
    throw this.platform === 'android' ? `Key [${key}] not found.` : 'Failure in SecureStorage.get()';
  }

  set(_service: string, key: string, value: string): string {
    this.needKeys();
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

  private needKeys(): void {
    if (this.platform === 'android' && !this.hasKeys) throw "KeyStore doesn't contain alias: tesmar";
  }
}
