import type { HierarchyItem } from '@/client/model/HierarchyItem';
import { EntityHelper, type Identified } from '@/client/utils/entities/EntityHelper';
import { formatter } from '@/client/utils/format/MobileFormatter';
import type { OptionResolver } from './OptionResolver';

/** Provides the rows of a tree as options. */
export class HierarchyResolver<T extends Identified> implements OptionResolver<HierarchyItem<T>> {
  /** The parents of the rows by their keys, as a row has only the key of its parent. */
  private readonly parents = new Map<string, HierarchyItem<T>>();

  /** @param allLevels whether rows with children can be selected, too */
  constructor(private readonly allLevels = false) {}

  getText({ entity }: HierarchyItem<T>): string {
    return formatter().formatName(entity);
  }

  isSelected(): boolean {
    return false;
  }

  isEnabled(item: HierarchyItem<T>): boolean {
    return this.allLevels || item.selectable;
  }

  /** Compares the levels, too: a parent row, such as an account type, can have the same id as a row below it. */
  matches(item: HierarchyItem<T>, other: HierarchyItem<T>): boolean {
    return (
      item.level === other.level &&
      EntityHelper.matches(EntityHelper.getIdentifier(other.entity), item.entity)
    );
  }

  getGroup(): null {
    return null;
  }

  getParent({ parent, level }: HierarchyItem<T>): HierarchyItem<T> | null {
    if (parent === null) return null;
    const known = this.parents.get(parent);
    const item = known ?? { entity: { id: parent } as T, level: level - 1, selectable: false, parent: null };
    this.parents.set(parent, item);
    return item;
  }

  getStyleName({ level, selectable }: HierarchyItem<T>): string {
    return `hierarchy-${level} hierarchy-${selectable ? 'leaf' : 'parent'}`;
  }
}
