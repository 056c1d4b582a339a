/** No line of text is higher than this, in px. */
const LINE_HEIGHT = 30;

/** Where the line with the cursor of a text box or an editor stands on the screen. */
export function getCursorLine(field: Element): Pick<DOMRect, 'top' | 'bottom'> {
  const bottom = field instanceof HTMLTextAreaElement ? getBottom(field) : getTop() + LINE_HEIGHT;
  return { top: bottom - LINE_HEIGHT, bottom };
}

/** Browsers don't tell where the cursor of a text box is: a copy with the text before it is as high. */
function getBottom(box: HTMLTextAreaElement): number {
  const copy = box.cloneNode() as HTMLTextAreaElement;
  copy.value = box.value.slice(0, box.selectionEnd);
  copy.rows = 1;
  copy.style.cssText = `position: absolute; visibility: hidden; width: ${box.offsetWidth}px; height: auto`;
  box.after(copy);
  const height = copy.scrollHeight;
  copy.remove();
  return box.getBoundingClientRect().top + height - box.scrollTop;
}

function getTop(): number {
  const { focusNode: node, focusOffset: offset = 0 } = getSelection() ?? {};
  if (!node) return 0;
  const range = document.createRange();
  range.setStart(node, offset);
  // An empty line has no text that could be measured.
  if (range.getClientRects().length === 0)
    range.selectNode(node.childNodes[offset] ?? node.lastChild ?? node);
  return range.getBoundingClientRect().top;
}
