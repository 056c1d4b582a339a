import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { createBlock, type Optional, present } from '@/client/widgets/core/parts';
import { HINT_STYLES } from '@/client/widgets/fields/text/HintField';
import { element } from '../core/element';

/** The body of a page. On a short page the last `ActionPanel` and everything after it are at the bottom. */
export function column(...contents: readonly Optional<Content>[]): HTMLElement {
  const actions = present(contents).filter((content) => content instanceof ActionPanel);
  actions.pop()?.addFormStyle('bottom');
  return createBlock('pageColumn', ...contents);
}

/** A sentence at the top of a page that says what to do on it. */
export function pageHint(text = ''): HTMLElement {
  return element('p', `${HINT_STYLES} pageHint`, text);
}
