import type { Content } from '@/client/widgets/core/AbstractWidget';
import { type Optional, present } from '@/client/widgets/core/parts';
import { FormPanel } from '@/client/widgets/forms/FormPanel';
import { ActionButton, type ActionButtonOptions } from './ActionButton';
import { createButtons, type OfferedButton } from './createButtons';

/** Holds the buttons of a page. */
export class ActionPanel extends FormPanel {
  private actionCount = 0;

  constructor(...offered: readonly OfferedButton[]) {
    super();
    for (const button of createButtons(offered)) this.add(button);
  }

  /**
   * The first of the offered buttons is the main one unless it's marked as secondary, the others are secondary. Null when
   * none is offered.
   */
  static ranked(...offered: readonly Optional<ActionButtonOptions>[]): ActionPanel | null {
    const buttons = present(offered).map((options, index) => ({
      ...options,
      isSecondary: index > 0 || options.isSecondary,
    }));
    return buttons.length > 0 ? new ActionPanel(...buttons) : null;
  }

  /** Null is ignored. */
  override add(content: Content | null): void {
    if (!content) return;
    super.add(content);
    if (content instanceof ActionButton) this.actionCount += 1;
  }

  hasActions(): boolean {
    return this.actionCount > 0;
  }

  override clear(): void {
    super.clear();
    this.actionCount = 0;
  }
}
