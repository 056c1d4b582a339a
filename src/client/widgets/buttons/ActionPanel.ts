import type { Content } from '@/client/widgets/core/AbstractWidget';
import { type Optional, present } from '@/client/widgets/core/parts';
import { FormPanel } from '@/client/widgets/forms/FormPanel';
import { ActionButton } from './ActionButton';

/** Holds the buttons of a page. */
export class ActionPanel extends FormPanel {
  private actionCount = 0;

  constructor(...buttons: readonly Optional<ActionButton>[]) {
    super();
    for (const button of present(buttons)) this.add(button);
  }

  /** Null adds nothing. */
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
