import type { OptionResolver } from './OptionResolver';
import type { SelectionOptionRow } from './SelectionOptionRow';

/**
 * After a row was ticked or cleared, does the same to its children. If it has none, its parent is ticked when all
 * children of that parent are ticked, and cleared when one isn't.
 */
export function followHierarchy<O>(
  changed: SelectionOptionRow<O>,
  allRows: readonly SelectionOptionRow<O>[],
  resolver: OptionResolver<O>,
): void {
  if (changed.option === null) return;
  const rows = allRows.filter(({ option }) => option !== null);
  const childrenOf = (option: O) =>
    rows.filter((row) => {
      const parent = resolver.getParent(row.option);
      return parent != null && resolver.matches(option, parent);
    });

  const children = childrenOf(changed.option);
  for (const child of children) child.setSelected(changed.isSelected());
  const parent = children.length === 0 ? resolver.getParent(changed.option) : null;
  if (parent == null) return;
  const parentRow = rows.find(({ option }) => resolver.matches(option, parent));
  parentRow?.setSelected(childrenOf(parentRow.option).every((row) => row.isSelected()));
}
