import { log } from '@/host/logging';

/**
 * Finds the sizes in px and pt to scale, and what to skip: addresses and the conditions of media queries hold other numbers,
 * and a size at the start of `calc()` is scaled already. Numbers without a unit are found, too, so that none is searched
 * again from each of its digits: members can write long ones.
 */
const SIZES =
  /url\((?:\s*(?:"[^"]*"|'[^']*')\s*|[^)]*)\)|@(?:media|import)\b[^{;]*|calc\([^\S\n]*-?(?:\d+(?:\.\d*)?|\.\d+)p[xt]|(-?(?:\d+(?:\.\d*)?|\.\d+))(p[xt])?/gi;

const SHEET_OR_TAG = /(<style\b[^>]*>)([\s\S]*?)(<\/style\s*>)|<[a-z](?:"[^"]*"|'[^']*'|[^"'>])*>/gi;
const ATTRIBUTE = /(\s)([^\s"'>/=]+)(\s*=\s*)("[^"]*"|'[^']*'|[^\s"'>]+)/g;

function scaled(css: string): string {
  return css.replace(SIZES, (found, size?: string, unit?: string) =>
    unit ? `calc(${size}${unit} * var(--factor))` : found,
  );
}

function scaledHtml(html: string): string {
  return html.replace(SHEET_OR_TAG, (found, open?: string, sheet?: string, close?: string) =>
    open
      ? `${open}${scaled(sheet ?? '')}${close}`
      : found.replace(ATTRIBUTE, (attribute, blank: string, name: string, equals: string, value: string) =>
          name.toLowerCase() === 'style' ? `${blank}${name}${equals}${scaledAttribute(value)}` : attribute,
        ),
  );
}

/** Adds missing quotes, because scaled sizes contain blanks. */
function scaledAttribute(value: string): string {
  return /^["']/.test(value) ? scaled(value) : `"${scaled(value)}"`;
}

function orUnchanged(content: string, scale: (content: string) => string): string {
  try {
    return scale(content);
  } catch (error) {
    log(`Returning CSS content unchanged. Error applying factor: ${error}`);
    return content;
  }
}

export function scaleSheet(css: string): string {
  return orUnchanged(css, scaled);
}

/** Makes the pixel sizes of a style sheet, or of the styles in server content, follow the user's scale factor. */
export function applyScaleFactor(content: string): string {
  return orUnchanged(content, (text) => (/<[a-z!/]/i.test(text) ? scaledHtml(text) : scaled(text)));
}
