import { Page } from '@/client/ui/Page';
import { Configuration } from '@/client/utils/store/Configuration';
import { createBlock } from '@/client/widgets/core/parts';
import { ContentHTML } from '@/client/widgets/display/ContentHTML';
import { Html } from '@/utils/Html';

/** The help that the administration wrote for users, or for points of sale. */
export class HelpPage extends Page {
  protected override readonly title = 'HELPS.heading';

  protected override createWidget(): HTMLElement {
    const content = new ContentHTML(Html.trust(Configuration.getHelpContent() ?? ''));
    content.addStyleName('helpContent');
    return createBlock('contentPage', content);
  }
}
