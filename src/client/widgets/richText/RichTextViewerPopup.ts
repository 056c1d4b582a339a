import { element } from '@/client/widgets/core/element';
import { ContentHTML } from '@/client/widgets/display/ContentHTML';
import { ClosablePopup } from '@/client/widgets/popups/ClosablePopup';
import { popupTitle } from '@/client/widgets/popups/popupTitle';
import type { Html } from '@/utils/Html';

/** Shows a whole formatted text, which scrolls between the title and the close button. */
export class RichTextViewerPopup extends ClosablePopup {
  constructor(title: string | null, html: Html) {
    const text = element('div', 'richTextPopup');
    text.tabIndex = 0;
    text.append(new ContentHTML(html).element);
    super(text, title);
    if (title) text.before(popupTitle(title).element);
  }
}
