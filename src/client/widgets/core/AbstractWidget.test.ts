/*
 * Tests how a widget gets its style name, and that a window listener follows its element into and
 * out of the document.
 */
import { expect, it, vi } from 'vitest';
import { AbstractWidget } from './AbstractWidget';
import { element } from './element';
import { listen } from './WidgetEvent';
import { whileShown } from './whileShown';

class ResizingBox extends AbstractWidget {
  constructor(onResize: () => void) {
    super();
    this.initWidget(element('div', 'box'));
    whileShown(this.element, () => listen(window, 'resize', onResize));
  }
}

it('takes its style name from the most derived class that has a name', () => {
  // A class expression passed straight to `new` has an empty name, so the search moves up to
  // `ResizingBox`.
  const nameless = new (class extends ResizingBox {})(() => {});
  expect(nameless.element.className).toBe('box resizingBox');
});

it('listens to the window only while it is in the document', async () => {
  const onResize = vi.fn();
  const box = new ResizingBox(onResize);
  const resize = () => window.dispatchEvent(new Event('resize'));
  resize();
  expect(onResize).toHaveBeenCalledTimes(0);
  document.body.append(box.element);
  // The listener may be added some time after the element, so the event is repeated until one
  // arrives.
  await vi.waitFor(() => {
    resize();
    expect(onResize).toHaveBeenCalled();
  });
  box.element.remove();
  // Gives the removal a turn of the event loop to take effect.
  await new Promise((resolve) => setTimeout(resolve));
  onResize.mockClear();
  resize();
  expect(onResize).not.toHaveBeenCalled();
});
