import type { DeviceCallback } from '../HostLibrary';
import { answerWith, NOT_SUPPORTED } from './answerWith';

type Done<T = unknown> = (value: T) => void;

/** The secure-storage plugin: small texts in the platform's own key store. */
interface SecureStorage {
  keys(success: Done<readonly string[]>, error: Done): void;
  get(success: Done<string>, error: Done, key: string): void;
  set(success: Done, error: Done, key: string, value: string): void;
}

interface SecureStoragePlugin {
  readonly cordova?: {
    readonly plugins?: {
      readonly SecureStorage?: new (success: Done, error: Done, namespace: string) => SecureStorage;
    };
  };
}

const NAMESPACE = 'tesmar';

const shell = globalThis as unknown as SecureStoragePlugin;

function open(): Promise<SecureStorage> {
  return new Promise((done, failed) => {
    const Storage = shell.cordova?.plugins?.SecureStorage;
    if (!Storage) return failed(NOT_SUPPORTED);
    const storage: SecureStorage = new Storage(() => queueMicrotask(() => done(storage)), failed, NAMESPACE);
  });
}

async function read(name: string): Promise<string | null> {
  const storage = await open();
  // A failed look-up doesn't tell a missing secret from one that can't be read now; the list of names does.
  const names = await new Promise<readonly string[]>((done, failed) => storage.keys(done, failed));
  return names.includes(name) ? new Promise<string>((done, failed) => storage.get(done, failed, name)) : null;
}

async function write(name: string, value: string): Promise<string> {
  const storage = await open();
  await new Promise((done, failed) => storage.set(done, failed, name, value));
  return '';
}

export function loadSecret(name: string, callback: DeviceCallback<string | null>): void {
  answerWith(read(name), callback);
}

export function saveSecret(name: string, value: string, callback: DeviceCallback): void {
  answerWith(write(name, value), callback);
}
