import type { Content } from '@/client/widgets/core/AbstractWidget';
import { type Optional, present } from '@/client/widgets/core/parts';
import { FormPanel } from '@/client/widgets/forms/FormPanel';
import type { ActionButtonOptions } from './ActionButton';
import { ActionButton } from './ActionButton';

/** Holds the buttons of a page. */
export class ActionPanel extends FormPanel {
  private actionCount = 0;

  constructor(...buttons: readonly Optional<ActionButton>[]) {
    super();
    for (const button of present(buttons)) this.add(button);
  }

  /**
   * The first of the offered buttons is the main one unless it's marked as secondary, the others are secondary. Null when
   * none is offered.
   */
  static ranked(...offered: readonly Optional<ActionButtonOptions>[]): ActionPanel | null {
    const buttons = present(offered).map(
      (options, index) => new ActionButton({ ...options, isSecondary: index > 0 || options.isSecondary }),
    );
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
