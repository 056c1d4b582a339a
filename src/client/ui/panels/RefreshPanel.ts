/*
 * Nests a `SpinnerPanel` in blocks that styles can find by id and class. Size and text are changed
 * separately, in any order, on the same panel.
 */
import { message } from '@/client/utils/text/TranslationHelper';
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';
import { createBlock } from '@/client/widgets/core/parts';
import { SpinnerPanel } from './SpinnerPanel';

/** Replaces a page while it is loading, below the top bar or over the whole screen. */
export class RefreshPanel extends AbstractWidget {
  private readonly container = element('div', 'pullDownContainer');
  private readonly spinner = new SpinnerPanel(message('UI.loadingPage'));

  constructor() {
    super();
    const row = createBlock('pullDownRow', createBlock('pullDownCell', this.spinner));
    const panel = createBlock('', this.container, createBlock('pullDownRefresh', row));
    panel.id = 'pullDown';
    this.initWidget(panel);
  }

  /**
   * The state is passed to `toggle`, so calls can be repeated: `setFull(true)` twice leaves the
   * class on, where a bare toggle would take it off again.
   */
  setFull(full: boolean): void {
    this.container.classList.toggle('pullDownContainer-full', full);
  }

  setText(text: string): void {
    this.spinner.setText(text);
  }
}
