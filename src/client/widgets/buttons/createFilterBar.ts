import { createBlock, type Optional, present } from '@/client/widgets/core/parts';
import type { ActionButton } from './ActionButton';

/** The small buttons above a list, such as "New". */
export function createFilterBar(...actions: Optional<ActionButton>[]): HTMLElement {
  const buttons = present(actions);
  for (const button of buttons) button.addStyleName('filterButton');
  return createBlock('filterBar', ...buttons);
}
