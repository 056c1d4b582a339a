/** For a key in an address that is put together by hand. The ":" and "*" of "type:value" stay as servers expect them. */
export function encodeKey(key: string): string {
  return encodeURIComponent(key).replace(/%3A/g, ':');
}
