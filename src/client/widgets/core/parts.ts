import { Html, setContent } from '@/utils/Html';
import { isBlank } from '@/utils/MobileUtils';
import { type Content, elementOf } from './AbstractWidget';
import { element } from './element';

/** A value that may be missing, so that `condition && value` can be written in a list. */
export type Optional<T> = T | null | undefined | false;

/** One part of what a widget shows, such as the title of a list row: a plain text, markup, or another widget. */
export type Part = Optional<string | Html | Content>;

export function present<T>(values: readonly Optional<T>[]): T[] {
  return values.filter((value): value is T => value !== null && value !== undefined && value !== false);
}

/** Null where there is nothing to show. */
export function createPart(styleName: string, part: Part): HTMLElement | null {
  if (!part || (typeof part === 'string' && isBlank(part))) return null;
  const block = element('div', styleName);
  if (typeof part === 'string' || part instanceof Html) setContent(block, part);
  else block.append(elementOf(part));
  return block;
}

export function createBlock(styleName: string, ...contents: readonly Optional<Content>[]): HTMLElement {
  return element('div', styleName, ...present(contents).map(elementOf));
}
