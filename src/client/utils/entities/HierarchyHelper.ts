import type { HierarchyItem } from '@/client/model/HierarchyItem';
import type { AccountType } from '@/rest/model/banking/Account';
import type { AdCategory } from '@/rest/model/marketplace/AdCategory';
import type { Group } from '@/rest/model/users/Group';
import type { Maybe } from '@/utils/Maybe';
import { EntityHelper, type Identified } from './EntityHelper';

type Keys = Maybe<readonly Maybe<string>[]>;

/** Turns trees and grouped lists into the rows of a selection list. */
export const HierarchyHelper = {
  /** Children follow their parent. Only categories without children can be selected. */
  flatten(categories: Maybe<readonly AdCategory[]>, level = 0): HierarchyItem<AdCategory>[] {
    return (categories ?? []).flatMap((entity) => [
      { entity, level, selectable: !entity.children?.length, parent: null },
      ...HierarchyHelper.flatten(entity.children, level + 1),
    ]);
  },

  /** Keeps the order of the server's list, in which each group set precedes its groups. */
  getGroupItems(groups: Maybe<readonly Group[]>): HierarchyItem<Group>[] {
    const sets = (groups ?? []).filter((group) => group.kind === 'groupSet');
    return (groups ?? []).map((entity) => ({
      entity,
      level: entity.groupSet == null ? 0 : 1,
      selectable: entity.kind !== 'groupSet',
      parent: EntityHelper.getIdentifier(EntityHelper.findByKey(sets, entity.groupSet)),
    }));
  },

  /** If there are several account types, lists the entities of each type under a row for the type. */
  groupByAccountType<T extends Identified & { readonly accountType?: AccountType }>(
    entities: Maybe<readonly T[]>,
  ): HierarchyItem<T | AccountType>[] {
    const types = new Map<string, AccountType>();
    for (const { accountType } of entities ?? []) {
      if (accountType?.id && !types.has(accountType.id)) types.set(accountType.id, accountType);
    }
    const toItems = (list: readonly T[], level: number, parent: string | null) =>
      list.map((entity) => ({ entity, level, selectable: true, parent }));
    if (types.size < 2) return toItems(entities ?? [], 0, null);
    return [...types.values()].flatMap((type) => [
      { entity: type, level: 0, selectable: false, parent: null },
      ...toItems(
        (entities ?? []).filter(({ accountType }) => EntityHelper.areSame(accountType, type)),
        1,
        EntityHelper.getIdentifier(type),
      ),
    ]);
  },

  findItem: <T extends Identified>(
    items: Maybe<readonly HierarchyItem<T>[]>,
    key: Maybe<string>,
  ): HierarchyItem<T> | null => items?.find(({ entity }) => EntityHelper.matches(key, entity)) ?? null,

  matchesAny: (keys: Keys, item: HierarchyItem<Identified>): boolean =>
    EntityHelper.matchesAny(keys, item.entity),

  filterByKeys: <T extends Identified>(
    items: Maybe<readonly HierarchyItem<T>[]>,
    keys: Keys,
  ): HierarchyItem<T>[] => (items ?? []).filter((item) => HierarchyHelper.matchesAny(keys, item)),
};
