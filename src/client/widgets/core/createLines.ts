import { element } from './element';
import { createBlock } from './parts';

/** A text that keeps its line breaks. */
export function createLines(text: string): HTMLElement {
  return createBlock('textareaView', element('div', '', text));
}
