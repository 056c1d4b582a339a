import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';
import { createBlock } from '@/client/widgets/core/parts';

/** The time in ms after which the bar stops even if the request is still running, so that the page takes taps again. */
const LONGEST_RUN = 25_000;

/** The button whose tap is being handled just now. */
function getTappedButton(): Element | null {
  const { event } = window;
  return event?.type === 'click' && event.target instanceof Element ? event.target.closest('button') : null;
}

/**
 * The bar below the top bar that moves while a request runs. Meanwhile the page takes no taps, and the button that has
 * sent the request shows that it runs.
 */
export class LoadingBar extends AbstractWidget {
  private readonly expand = element('span', 'expand');
  private running = false;
  private showTimer = 0;
  private stopTimer = 0;
  private button: Element | null = null;
  private releaseTimer = 0;

  constructor() {
    super();
    const bar = createBlock('progressBar', this.expand);
    this.initWidget(createBlock('progressBarContainer progressBarHidden', bar));
  }

  start(): void {
    if (this.running) return;
    this.running = true;
    clearTimeout(this.releaseTimer);
    this.button ??= getTappedButton();
    this.button?.setAttribute('aria-busy', 'true');
    this.expand.classList.remove('end');
    this.showTimer = window.setTimeout(() => this.show());
    this.stopTimer = window.setTimeout(() => this.stop(), LONGEST_RUN);
  }

  stop(): void {
    this.running = false;
    clearTimeout(this.showTimer);
    clearTimeout(this.stopTimer);
    this.setDependentStyle('modal', false);
    this.expand.classList.add('end');
    this.addStyleName('progressBarHidden');
    // With the response, the tap may send another request.
    this.releaseTimer = window.setTimeout(() => this.releaseButton());
  }

  private releaseButton(): void {
    this.button?.removeAttribute('aria-busy');
    this.button = null;
  }

  private show(): void {
    // The last sibling is drawn on top.
    this.element.parentElement?.append(this.element);
    this.setVisible(true);
    this.removeStyleName('progressBarHidden');
    this.setDependentStyle('modal', true);
  }
}
