/*
 * Checks the rows of selection lists that are made from trees, group sets and account types. Each
 * test turns the items into short texts, so that order, level, parent and whether a row can be
 * selected are compared at once.
 */
import { expect, it } from 'vitest';
import type { HierarchyItem } from '@/client/model/HierarchyItem';
import type { Entity } from '@/rest/model/common/Entity';
import { HierarchyHelper } from './HierarchyHelper';

/** Shows each row as "level id", in brackets when it can't be selected, followed by "< parent" if it has one. */
const show = (items: readonly HierarchyItem<Entity>[]) =>
  items.map(({ entity: { id }, level, selectable, parent }) => {
    const row = selectable ? `${level} ${id}` : `(${level} ${id})`;
    return parent ? `${row} < ${parent}` : row;
  });

it('lists a tree from the top, children after their parent', () => {
  const tree = [
    {
      id: 'a',
      children: [
        { id: 'b', children: [{ id: 'c' }] },
        { id: 'd', children: [] },
      ],
    },
    { id: 'e' },
  ];
  // An empty list of children counts as none, so "d" can be selected, unlike "b".
  expect(show(HierarchyHelper.flatten(tree))).toEqual(['(0 a)', '(1 b)', '2 c', '1 d', '0 e']);
});

it('lists groups under their group sets', () => {
  const groups = [
    { id: '1', internalName: 'shops', kind: 'groupSet' },
    { id: '2', kind: 'memberGroup', groupSet: 'shops' },
    { id: '3', kind: 'memberGroup' },
  ] as const;
  const items = HierarchyHelper.getGroupItems(groups);
  // The group refers to its set by the internal name, but the parent is given as the id, which
  // takes precedence.
  expect(show(items)).toEqual(['(0 1)', '1 2 < 1', '0 3']);
  // Matching a set doesn't bring in its groups: "2" is left out. The unknown key "9" is ignored.
  expect(show(HierarchyHelper.filterByKeys(items, ['3', 'shops', '9']))).toEqual(['(0 1)', '0 3']);
});

it('groups filters by account type only if there are several types', () => {
  const filter = (id: string, type: string) => ({ id, accountType: { id: type } });
  const filters = [filter('1', 'b'), filter('2', 'a'), filter('3', 'b')];
  // Types come in the order of their first appearance, so "b" precedes "a".
  expect(show(HierarchyHelper.groupByAccountType(filters))).toEqual([
    '(0 b)',
    '1 1 < b',
    '1 3 < b',
    '(0 a)',
    '1 2 < a',
  ]);
  expect(show(HierarchyHelper.groupByAccountType(filters.slice(0, 1)))).toEqual(['0 1']);
});
