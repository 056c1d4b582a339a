import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';
import { createBlock } from '@/client/widgets/core/parts';

/** The time in ms after which the bar stops even if the request is still running, so that the page takes taps again. */
const LONGEST_RUN = 25_000;

/** The bar below the top bar that moves while a request runs. Meanwhile the page takes no taps. */
export class LoadingBar extends AbstractWidget {
  private readonly expand = element('span', 'expand');
  private running = false;
  private showTimer = 0;
  private stopTimer = 0;

  constructor() {
    super();
    const container = element('div', 'progressBarContainer progressBarHidden');
    const bar = createBlock('progressBar', this.expand);
    container.append(bar);
    this.initWidget(container);
  }

  start(): void {
    if (this.running) return;
    this.running = true;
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
  }

  private show(): void {
    // The last sibling is drawn on top.
    this.element.parentElement?.append(this.element);
    this.setVisible(true);
    this.removeStyleName('progressBarHidden');
    this.setDependentStyle('modal', true);
  }
}
