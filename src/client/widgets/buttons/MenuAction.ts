import type { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import type { Parameters } from '@/client/model/Parameters';
import { shell } from '@/client/utils/shell';
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';
import { ActionButton } from './ActionButton';

export interface MenuActionOptions {
  /** The classes of the entry; they also name its button. */
  readonly styleName: string;
  readonly text: string;
  readonly icon: string;
  readonly badge?: string | null;
  /** What a tap does, or the page that it opens. */
  readonly action: (() => void) | { readonly anchor: MobilePageAnchor; readonly parameters?: Parameters };
}

/** An entry of the home menu. */
export class MenuAction extends AbstractWidget {
  private readonly button: ActionButton;

  constructor({ styleName, text, icon, badge, action }: MenuActionOptions) {
    super();
    const onTap =
      typeof action === 'function'
        ? action
        : () => shell().navigation.open(action.anchor, action.parameters ?? null);
    this.button = new ActionButton({ icon, text, id: styleName, onTap });
    if (badge) this.button.setBadge(badge);
    const panel = element('div', `menuAction ${styleName}`);
    panel.append(this.button.element);
    this.initWidget(panel);
  }

  setBadge(badge: string | null): void {
    this.button.setBadge(badge);
  }
}
