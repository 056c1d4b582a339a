import { createBlock } from '@/client/widgets/core/parts';
import { createButtons, type OfferedButton } from './createButtons';

/** The small buttons above a list, such as "New". */
export function createFilterBar(...offered: OfferedButton[]): HTMLElement {
  const buttons = createButtons(offered);
  for (const button of buttons) button.addStyleName('filterButton');
  return createBlock('filterBar', ...buttons);
}
