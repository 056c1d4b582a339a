import type { Content } from '@/client/widgets/core/AbstractWidget';
import { createBlock } from '@/client/widgets/core/parts';

/** A text that the server wrote, as on a sheet of paper. One that is too wide scrolls within it. */
export function createSheet(content: Content): HTMLElement {
  return createBlock('sheet', content);
}
