import type { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import type { ParameterValues } from '@/client/model/Parameters';
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { opens } from '@/client/widgets/core/opens';
import { createBlock } from '../core/parts';
import { ActionButton } from './ActionButton';

/** What a tap on the entry does, or the page that it opens. */
export type MenuTarget =
  (() => void) | { readonly anchor: MobilePageAnchor; readonly parameters?: ParameterValues };

export interface MenuActionOptions {
  /** The style name of the entry, which is also the id of its button. */
  readonly styleName: string;
  readonly text: string;
  readonly icon: string;
  readonly badge?: string | null;
  readonly action: MenuTarget;
}

export function toTapHandler(target: MenuTarget): () => void {
  if (typeof target === 'function') return target;
  return opens(target.anchor, () => target.parameters ?? null);
}

/** An entry of the home menu. */
export class MenuAction extends AbstractWidget {
  readonly button: ActionButton;

  constructor({ styleName, text, icon, badge, action }: MenuActionOptions) {
    super();
    this.button = new ActionButton({ icon, text, id: styleName, onTap: toTapHandler(action) });
    if (badge) this.button.setBadge(badge);
    this.initWidget(createBlock(`menuAction ${styleName}`, this.button));
  }

  setBadge(badge: string | null): void {
    this.button.setBadge(badge);
  }
}
