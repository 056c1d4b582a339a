import { element } from '@/client/widgets/core/element';

/**
 * Lets each part that would be cut off at the side of the screen scroll in a box of its own. The others stay as they are,
 * also bands that extend their colour to both edges of the screen.
 */
export function boxWideParts(content: HTMLElement): void {
  for (const part of content.querySelectorAll<HTMLElement>('table, div, figure')) {
    if (!isCutOff(part, content)) continue;
    const box = element('div', 'wideBox');
    // Without a finger, the arrow keys scroll it.
    box.tabIndex = 0;
    part.replaceWith(box);
    box.append(part);
  }
}

function isCutOff(part: HTMLElement, content: HTMLElement): boolean {
  const { left, right } = part.getBoundingClientRect();
  const edges = content.getBoundingClientRect();
  const [beyondLeft, beyondRight] = [edges.left - left, right - edges.right];
  const isBand = Math.abs(beyondLeft - beyondRight) < 2;
  return Math.max(beyondLeft, beyondRight) > 1 && !isBand && !isPlaced(part, content);
}

/** Whether the part belongs to something that scrolls or clips already, or that is positioned freely. */
function isPlaced(part: HTMLElement, content: HTMLElement): boolean {
  for (let around: HTMLElement | null = part; around && around !== content; around = around.parentElement) {
    const { position, overflowX } = getComputedStyle(around);
    if (/absolute|fixed/.test(position) || (around !== part && overflowX !== 'visible')) return true;
  }
  return false;
}
