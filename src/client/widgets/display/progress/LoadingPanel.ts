import { message } from '@/client/utils/text/TranslationHelper';
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { createBlock } from '@/client/widgets/core/parts';
import { Spinner } from './Spinner';

/** The row at the end of a list while its next page is loading. */
export class LoadingPanel extends AbstractWidget {
  constructor() {
    super();
    const panel = createBlock('', new Spinner());
    panel.id = 'fetchResultsContainer';
    panel.setAttribute('role', 'status');
    panel.setAttribute('aria-label', message('UI.loadingPage'));
    this.initWidget(panel);
  }
}
