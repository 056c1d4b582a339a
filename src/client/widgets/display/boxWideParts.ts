import { element } from '@/client/widgets/core/element';

/**
 * Lets users reach what would be cut off at the side of the screen: what needn't be so wide becomes narrower, and the rest
 * scrolls in a box of its own, as do columns and buttons beside each other. All else stays as it is, also bands that extend
 * their colour to both edges of the screen, and what is positioned freely or scrolls already.
 */
export function boxWideParts(content: HTMLElement): void {
  const edges = content.getBoundingClientRect();
  const range = document.createRange();

  function isCutOff(part: HTMLElement | Text): boolean {
    range.selectNode(part);
    const { left, right, width } = (part instanceof Text ? range : part).getBoundingClientRect();
    const [beyondLeft, beyondRight] = [edges.left - left, right - edges.right];
    const isBand = part instanceof HTMLElement && Math.abs(beyondLeft - beyondRight) < 2;
    return width > 0 && Math.max(beyondLeft, beyondRight) > 1 && !isBand;
  }

  /** @param block holds the lines of text that the part belongs to */
  function adapt(part: ChildNode, block: HTMLElement): void {
    if (part instanceof Text && isCutOff(part)) {
      if (block !== content) block.classList.add('narrowed');
      if (isCutOff(part)) scroll(block);
    }
    if (!(part instanceof HTMLElement)) return;
    const { display, overflowX, position } = getComputedStyle(part);
    if (/absolute|fixed/.test(position) || part.matches('.wideTable')) return;
    const isInText = display === 'inline' && part.hasChildNodes();
    if (!isInText && isCutOff(part)) {
      if (part instanceof HTMLTableElement) {
        const box = element('div', 'wideTable');
        part.replaceWith(box);
        box.append(part);
        scroll(box);
        return;
      }
      part.classList.add('narrowed');
      if (isCutOff(part)) scroll(block);
    }
    if (overflowX === 'visible') adaptAll(part, isInText ? block : part);
  }

  /**
   * Whether parts beside each other would leave one of them less than half the screen. Made narrower, it would break its
   * words, or shrink to a letter a line. With more room, such as beside an icon, a text had better be narrower.
   */
  function isCrowded(row: HTMLElement): boolean {
    if (!/flex|grid/.test(getComputedStyle(row).display)) return false;
    const parts = [...row.children].filter((part) => !/absolute|fixed/.test(getComputedStyle(part).position));
    return parts.some((part) => {
      if (!(part instanceof HTMLElement && isCutOff(part))) return false;
      const { top, right, bottom, left } = part.getBoundingClientRect();
      const neighbours = parts
        .map((other) => other.getBoundingClientRect())
        .filter((box) => box.top < bottom && box.bottom > top && (box.right <= left || box.left >= right));
      return neighbours.reduce((sum, box) => sum + box.width, 0) > edges.width / 2;
    });
  }

  function adaptAll(parent: HTMLElement, block: HTMLElement): void {
    if (isCrowded(parent)) scroll(parent);
    else for (const part of [...parent.childNodes]) adapt(part, block);
  }

  adaptAll(content, content);
}

function scroll(box: HTMLElement): void {
  box.classList.add('wideBox');
  // Nobody could scroll to the beginning of a centred row. Where the browser knows "safe", it is centred again once it fits.
  const { justifyContent } = getComputedStyle(box);
  if (/^(center|flex-end|end)$/.test(justifyContent)) {
    for (const value of ['flex-start', `safe ${justifyContent}`]) box.style.justifyContent = value;
  }
  // Without a finger, the arrow keys scroll it.
  box.tabIndex = 0;
}
