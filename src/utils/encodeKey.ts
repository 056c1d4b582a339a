/** Encodes a key, such as "type:value", for an address. Servers expect ":" and "*" unencoded. */
export function encodeKey(key: string): string {
  return encodeURIComponent(key).replace(/%3A/g, ':');
}
