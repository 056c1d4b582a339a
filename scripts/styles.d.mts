/**
 * Types the style joiner for TypeScript callers: no arguments, and the joined text comes back
 * synchronously.
 */
export function joinStyles(): string;
