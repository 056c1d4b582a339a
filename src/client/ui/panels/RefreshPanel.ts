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
    const panel = element('div');
    panel.id = 'pullDown';
    const refresh = element('div', 'pullDownRefresh');
    const row = element('div', 'pullDownRow');
    const cell = createBlock('pullDownCell', this.spinner);
    row.append(cell);
    refresh.append(row);
    panel.append(this.container, refresh);
    this.initWidget(panel);
  }

  setFull(full: boolean): void {
    this.container.classList.toggle('pullDownContainer-full', full);
  }

  setText(text: string): void {
    this.spinner.setText(text);
  }
}
