/** One row of a tree that is shown as a list. */
export interface HierarchyItem<T> {
  readonly entity: T;
  /** How far the row is indented. */
  readonly level: number;
  readonly selectable: boolean;
  /** The identifier of the group that the row belongs to. */
  readonly parent: string | null;
}
