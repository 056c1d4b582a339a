import type { Content } from '@/client/widgets/core/AbstractWidget';

/** Creates the content of an item's row; null for an item that isn't shown. */
export type RowResolver<T> = (item: T) => Content | null;
