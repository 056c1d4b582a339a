import type { Platform } from './PretendFileSystem';

/** What the store keeps when the application is closed. */
export interface SecretMemory {
  secrets: Record<string, string>;
  lacksScreenLock?: boolean;
  /** The keys that decrypt the secrets are lost. */
  lacksKeys?: boolean;
}

/** The store behind the secure-storage plugin. Android opens it only if the phone has a screen lock. */
export class PretendSecretStore {
  constructor(
    private readonly platform: Platform,
    private readonly memory: SecretMemory,
    private readonly save: () => void,
  ) {}

  hasScreenLock(): boolean {
    return !this.memory.lacksScreenLock;
  }

  /** When the screen lock is removed, Android deletes the keys of the store. */
  setScreenLock(isOn: boolean): void {
    this.memory.lacksScreenLock = !isOn;
    if (!isOn) this.memory.lacksKeys = true;
    this.save();
  }

  /** As after restoring another phone's backup: it contains the secrets, but not the keys that decrypt them. */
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
