import { message } from '@/client/utils/text/TranslationHelper';
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';
import { Spinner } from './Spinner';

/** The row at the end of a list while its next page is loading. */
export class LoadingPanel extends AbstractWidget {
  constructor() {
    super();
    const panel = element('div');
    panel.id = 'fetchResultsContainer';
    panel.setAttribute('role', 'status');
    panel.setAttribute('aria-label', message('UI.loadingPage'));
    panel.append(new Spinner().element);
    this.initWidget(panel);
  }
}
