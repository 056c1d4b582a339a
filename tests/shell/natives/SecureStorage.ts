import { pause } from '@/utils/pause';
import type { Platform } from '../../../demo/phone/PretendFileSystem';

/** How long Android takes to make a pair of keys, in ms. */
const KEY_TIME = 500;

/** Pretends the native side of cordova-plugin-secure-storage-echo. */
export class SecureStorage {
  readonly secrets = new Map<string, string>();
  /** Android stores secrets only on a phone with a screen lock. */
  private hasScreenLock = true;
  /** Whether the phone has the keys that decrypt the secrets. Keys are never part of a backup. */
  private hasKeys = false;
  private newestCall: object | undefined;

  constructor(private readonly platform: Platform) {}

  /** When the screen lock is removed, Android also deletes the keys. */
  setScreenLock(isOn: boolean): void {
    this.hasScreenLock = isOn;
    if (!isOn) this.hasKeys = false;
  }

  /** Leaves the secrets without their keys, as after restoring the backup of another phone. */
  loseKeys(): void {
    this.hasKeys = false;
  }

  async init(_service: string): Promise<void> {
    if (this.platform === 'ios' || this.hasKeys) return;
    if (!this.hasScreenLock) throw 'Device is not secure';
    const call = {};
    this.newestCall = call;
    await pause(KEY_TIME);
    // The plugin keeps only the newest callback: earlier calls that wait for the keys never return.
    if (this.newestCall !== call) await new Promise(() => {});
    // The plugin replaces lost keys only when no secrets are stored.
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
