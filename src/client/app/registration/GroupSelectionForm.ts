/*
 * Shows the given groups as a menu, below a hint if there is one, and reports the tapped group to
 * the caller.
 */
import { Icon } from '@/client/model/Icon';
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { createBlock } from '@/client/widgets/core/parts';
import { pageHint } from '@/client/widgets/forms/column';
import { MenuList } from '@/client/widgets/lists/MenuList';
import type { Group } from '@/rest/model/users/Group';
import { isBlank } from '@/utils/MobileUtils';

/** The groups in which somebody can register. */
export class GroupSelectionForm extends AbstractWidget {
  constructor(groups: readonly Group[], hint: string, onSelect: (group: Group) => void) {
    super();
    const entries = groups.map((group) => ({
      icon: Icon.GROUP,
      id: EntityHelper.getInternalNameOrId(group) ?? undefined,
      text: group.name,
      description: group.description,
      // Passes the whole group rather than the menu id, so the caller decides how to identify it.
      onTap: () => onSelect(group),
    }));
    const menu = new MenuList(entries).setDependentStyle('noSpace');
    // With a blank hint this argument is false instead of an element, so no empty hint is created.
    this.initWidget(createBlock('', !isBlank(hint) && pageHint(hint), menu));
  }
}
