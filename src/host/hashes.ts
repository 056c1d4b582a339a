import { hmac } from '@noble/hashes/hmac.js';
import { sha256 } from '@noble/hashes/sha2.js';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js';

export function hash(text: string): string {
  return bytesToHex(sha256(utf8ToBytes(text)));
}

/**
 * The signature of the message as hexadecimal text. Also serves the core, so that the first page doesn't wait for the
 * same code twice.
 */
export function hmacSha256(key: Uint8Array, message: Uint8Array): string {
  return bytesToHex(hmac(sha256, key, message));
}
