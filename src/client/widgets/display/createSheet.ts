import type { Content } from '@/client/widgets/core/AbstractWidget';
import { createBlock } from '@/client/widgets/core/parts';

/** A text written by the server, shown like a sheet of paper. A text that is too wide scrolls inside the sheet. */
export function createSheet(content: Content): HTMLElement {
  return createBlock('sheet', content);
}
