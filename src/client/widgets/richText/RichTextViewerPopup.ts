import { createBlock } from '@/client/widgets/core/parts';
import { ContentHTML } from '@/client/widgets/display/ContentHTML';
import { ClosablePopup } from '@/client/widgets/popups/ClosablePopup';
import { popupTitle } from '@/client/widgets/popups/popupTitle';
import type { Html } from '@/utils/Html';

/** Shows a whole formatted text, which scrolls between the title and the close button. */
export class RichTextViewerPopup extends ClosablePopup {
  constructor(title: string | null, html: Html) {
    const text = createBlock('richTextPopup', new ContentHTML(html));
    text.tabIndex = 0;
    super(text, title);
    if (title) text.before(popupTitle(title).element);
  }
}
