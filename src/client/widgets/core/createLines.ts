import { element } from './element';

/** A text that keeps its line breaks. */
export function createLines(text: string): HTMLElement {
  const view = element('div', 'textareaView');
  view.append(element('div', '', text));
  return view;
}
