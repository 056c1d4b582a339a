import type { DeviceCallback } from '../HostLibrary';
import { answerWith, NOT_SUPPORTED } from './answerWith';

type Done<T = unknown> = (value: T) => void;

/** The secure-storage plugin: small texts in the platform's own key store. */
interface SecureStorage {
  keys(success: Done<readonly string[]>, error: Done): void;
  get(success: Done<string>, error: Done, key: string): void;
  set(success: Done, error: Done, key: string, value: string): void;
  clear(success: Done, error: Done): void;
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

let opening: Promise<SecureStorage> | null = null;

/**
 * Opens the store once for all callers that wait for it. If each opened it, Android would respond only to the last one.
 */
function open(): Promise<SecureStorage> {
  opening ??= openAnew().finally(() => {
    opening = null;
  });
  return opening;
}

function openAnew(): Promise<SecureStorage> {
  return new Promise((done, failed) => {
    const Storage = shell.cordova?.plugins?.SecureStorage;
    if (!Storage) return failed(NOT_SUPPORTED);
    const storage: SecureStorage = new Storage(() => queueMicrotask(() => done(storage)), failed, NAMESPACE);
  });
}

/**
 * Whether the store holds the secret. `get` can't tell: it fails for a missing secret and for an unreadable one alike.
 */
async function isListed(storage: SecureStorage, name: string): Promise<boolean> {
  const names = await new Promise<readonly string[]>((done, failed) => storage.keys(done, failed));
  return names.includes(name);
}

function get(storage: SecureStorage, name: string): Promise<string> {
  return new Promise((done, failed) => storage.get(done, failed, name));
}

async function read(name: string): Promise<string | null> {
  const storage = await open();
  return (await isListed(storage, name)) ? get(storage, name) : null;
}

async function write(name: string, value: string): Promise<string> {
  const storage = await open();
  await new Promise((done, failed) => storage.set(done, failed, name, value));
  return '';
}

async function dropLost(name: string): Promise<boolean> {
  const storage = await open();
  if (!(await isListed(storage, name))) return false;
  try {
    await get(storage, name);
    return false;
  } catch {
    await new Promise((done, failed) => storage.clear(done, failed));
    // Android creates new encryption keys only when it opens an empty store.
    await open();
    return true;
  }
}

/** Fails on a phone that can't keep secrets, such as an Android phone without a screen lock. */
export function checkSecrets(callback: DeviceCallback): void {
  const opened = open().then(() => '');
  answerWith(opened, callback);
}

/** Passes null when the platform's key store holds no secret of that name. */
export function loadSecret(name: string, callback: DeviceCallback<string | null>): void {
  answerWith(read(name), callback);
}

export function saveSecret(name: string, value: string, callback: DeviceCallback): void {
  answerWith(write(name, value), callback);
}

/** Clears the whole key store if it opens but can't read this secret. Passes whether it was cleared. */
export function dropLostSecrets(name: string, callback: DeviceCallback<boolean>): void {
  answerWith(dropLost(name), callback);
}
