import type { ActionButton, ActionButtonOptions } from '@/client/widgets/buttons/ActionButton';
import { createButtons } from '@/client/widgets/buttons/createButtons';
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';
import { createBlock, type Optional } from '@/client/widgets/core/parts';

export type MenuEntry = ActionButtonOptions & { readonly icon: string; readonly onTap: () => void };

/** Entries that open something, together in one card. Hidden if there are no entries. */
export class MenuList extends AbstractWidget {
  /** @param entries an entry can also be a button, which the owner can change later */
  constructor(entries: readonly Optional<MenuEntry | ActionButton>[], title: string | null = null) {
    super();
    const buttons = createButtons(entries);
    const heading = title !== null && element('h2', 'sectionTitle', title);
    this.initWidget(
      createBlock(
        'form menuList actionPanel actionPanel-list',
        heading,
        createBlock('menuEntries', ...buttons),
      ),
    );
    this.setVisible(buttons.length > 0);
  }
}
