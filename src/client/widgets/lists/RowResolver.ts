import type { Content } from '@/client/widgets/core/AbstractWidget';

/** Makes what shows an item, or nothing for an item that isn't shown. */
export type RowResolver<T> = (item: T) => Content | null;
