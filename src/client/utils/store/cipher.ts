import { host } from '@/host/HostLibrary';
import { fromBase64, toBase64 } from '@/utils/bytes';
import { askHost } from './askHost';

/** Marks encrypted texts. Older versions stored plain texts, which begin with a brace. */
const MARKER = 'sealed:';
const KEY_NAME = 'data-key';
const KEY_BYTES = 32;
const NONCE_BYTES = 12;

/** The text can never be read again: its key is lost, or the text is damaged. */
export class UnreadableText extends Error {}

/**
 * Whether this device can store secrets, such as those of a PIN or a trusted device. Android can't without a screen
 * lock. Browsers store them like any other data.
 */
export async function canKeepSecrets(): Promise<boolean> {
  if (!host.isMobile) return true;
  return askHost((callback) => host.checkSecrets(callback)).then(
    () => true,
    () => false,
  );
}

export const isSealed = (text: string) => text.startsWith(MARKER);

/** Encrypts with the phone's own key, which is created for the first text. */
export async function seal(text: string): Promise<string> {
  const key = (await loadKey()) ?? (await makeKey());
  const nonce = crypto.getRandomValues(new Uint8Array(NONCE_BYTES));
  const content = await crypto.subtle.encrypt(
    { name: 'AES-GCM', iv: nonce },
    key,
    new TextEncoder().encode(text),
  );
  return MARKER + toBase64(nonce) + toBase64(new Uint8Array(content));
}

/** Decrypts a text. Throws `UnreadableText` only if the text can never be read, not if the key store fails for now. */
export async function unseal(text: string): Promise<string> {
  if (!isSealed(text)) return text;
  const key = await loadKey();
  if (!key) throw new UnreadableText();
  try {
    const bytes = fromBase64(text.slice(MARKER.length));
    const [iv, content] = [bytes.slice(0, NONCE_BYTES), bytes.slice(NONCE_BYTES)];
    return new TextDecoder().decode(await crypto.subtle.decrypt({ name: 'AES-GCM', iv }, key, content));
  } catch {
    throw new UnreadableText();
  }
}

/**
 * Removes a key that the phone can't decrypt any more, to make room for a new one. Resolves to whether it was removed.
 */
export function dropLostKey(): Promise<boolean> {
  return askHost<boolean>((callback) => host.dropLostSecrets(KEY_NAME, callback));
}

async function loadKey(): Promise<CryptoKey | null> {
  const secret = await askHost<string | null>((callback) => host.loadSecret(KEY_NAME, callback));
  return secret === null ? null : importKey(fromBase64(secret));
}

async function makeKey(): Promise<CryptoKey> {
  const bytes = crypto.getRandomValues(new Uint8Array(KEY_BYTES));
  await askHost((callback) => host.saveSecret(KEY_NAME, toBase64(bytes), callback));
  return importKey(bytes);
}

function importKey(bytes: Uint8Array<ArrayBuffer>): Promise<CryptoKey> {
  return crypto.subtle.importKey('raw', bytes, 'AES-GCM', false, ['encrypt', 'decrypt']);
}
