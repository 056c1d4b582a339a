import { fromBase64 } from '@/utils/bytes';
import { log } from './logging';
import { state } from './state';

/** How long a request may take, in ms. */
const REQUEST_TIMEOUT = 20_000;

export function getApiRequestTimeout(): number {
  return REQUEST_TIMEOUT;
}

let documentListener: ((event: Event) => void) | null = null;

/** Keeps only one listener, since only the back button needs one. */
export function addListener(event: string, callback: { success(): void }): void {
  documentListener = (raised) => {
    callback.success();
    raised.preventDefault();
  };
  document.addEventListener(event, documentListener);
}

export function removeListener(event: string): void {
  if (documentListener) document.removeEventListener(event, documentListener);
}

/** The maps service calls this when it rejects the application's key. */
export function gm_authFailure(): void {
  state.mapAuthFailure?.();
}

export function preloadImage(src: string): void {
  new Image().src = src;
}

/** Loads the pictures of the markup early. Inside a template the markup runs no scripts. */
export function preloadContent(html: string): void {
  const inert = document.createElement('template');
  inert.innerHTML = html;
  for (const image of inert.content.querySelectorAll('img[src]'))
    preloadImage(image.getAttribute('src') ?? '');
}

export function $(id: string): HTMLElement | null {
  return document.getElementById(id);
}

export function isUndefined(value: unknown): boolean {
  return value === undefined;
}

export function emptyIfNull<T>(value: T | null | undefined): T | '' {
  return value ?? '';
}

export const blankIfNull = emptyIfNull;

export function replaceAll(text: unknown, find: string, replacement: string): string {
  return String(text).split(find).join(replacement);
}

export function truncate(field: HTMLInputElement, max: number): void {
  if (field.value.length > max) field.value = field.value.slice(0, max);
}

export function sanitizeNumber(field: HTMLInputElement): void {
  field.value = replaceAll(field.value, '-', '');
}

export function isNumeric(text: string): boolean {
  return /^[0-9]+$/.test(text);
}

export function decodeBase64(text: string): string {
  return new TextDecoder().decode(fromBase64(text));
}

/** Null when the value can't be written as JSON. */
export function toJSONString(value: unknown): string | null {
  try {
    return JSON.stringify(value) ?? null;
  } catch (error) {
    log(`No JSON: ${error}`);
    return null;
  }
}
