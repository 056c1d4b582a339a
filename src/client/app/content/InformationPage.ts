import { createRetry } from '@/client/ui/frames/createRetry';
import { Page } from '@/client/ui/Page';
import { Configuration } from '@/client/utils/store/Configuration';
import { element } from '@/client/widgets/core/element';

/** Holds nothing but the notice that says why the application can't go on. */
export class InformationPage extends Page {
  protected override readonly title = 'GENERAL.information';

  protected override readonly onBack = () => {};

  protected override createWidget(): HTMLElement {
    return Configuration.isPosMode() ? createRetry().element : element('div');
  }
}
