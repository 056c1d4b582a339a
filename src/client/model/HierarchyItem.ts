/** One row of a tree that is shown as a list. */
export interface HierarchyItem<T> {
  readonly entity: T;
  /** How far the row is indented. */
  readonly level: number;
  readonly selectable: boolean;
  /** The identifier of the group set or account type under which the row is listed, if any. */
  readonly parent: string | null;
}
