import { type Optional, present } from '@/client/widgets/core/parts';
import { ActionButton, type ActionButtonOptions } from './ActionButton';

/** What a button shows and does, or a button that its owner changes later. */
export type OfferedButton = Optional<ActionButtonOptions | ActionButton>;

export function createButtons(offered: readonly OfferedButton[]): ActionButton[] {
  return present(offered).map((button) =>
    button instanceof ActionButton ? button : new ActionButton(button),
  );
}
