import type { Platform } from './PretendFileSystem';

/** What it keeps when the application ends. */
export interface SecretMemory {
  secrets: Record<string, string>;
  lacksScreenLock?: boolean;
  /** What decrypts the secrets is gone. */
  lacksKeys?: boolean;
}

/** The store below the secure-storage plugin. An Android opens it only behind a screen lock. */
export class PretendSecretStore {
  constructor(
    private readonly platform: Platform,
    private readonly memory: SecretMemory,
    private readonly save: () => void,
  ) {}

  hasScreenLock(): boolean {
    return !this.memory.lacksScreenLock;
  }

  /** With the lock, Android forgets its keys. */
  setScreenLock(isOn: boolean): void {
    this.memory.lacksScreenLock = !isOn;
    if (!isOn) this.memory.lacksKeys = true;
    this.save();
  }

  /** As when the backup of another phone was restored. */
  loseKeys(): void {
    this.memory.lacksKeys = true;
    this.save();
  }

  open(): void {
    if (this.platform === 'android' && !this.hasScreenLock()) throw new Error('Device is not secure');
    // Only an empty store gets new keys.
    if (this.list().length === 0) delete this.memory.lacksKeys;
  }

  list(): string[] {
    return Object.keys(this.memory.secrets);
  }

  get(name: string): string {
    this.requireKeys();
    const secret = this.memory.secrets[name];
    if (secret === undefined) throw new Error(`Key [${name}] not found.`);
    return secret;
  }

  set(name: string, secret: string): void {
    this.requireKeys();
    this.memory.secrets[name] = secret;
    this.save();
  }

  clear(): void {
    this.memory.secrets = {};
    this.save();
  }

  private requireKeys(): void {
    if (this.memory.lacksKeys) throw new Error("KeyStore doesn't contain alias");
  }
}
