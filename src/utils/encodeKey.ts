/** Encodes a key, such as "type:value", for a URL. Servers expect the ":" unencoded. */
export function encodeKey(key: string): string {
  return encodeURIComponent(key).replace(/%3A/g, ':');
}
