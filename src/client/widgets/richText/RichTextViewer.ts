import { cleanHtml, toPlainText } from '@/client/utils/text/cleaner';
import { message } from '@/client/utils/text/TranslationHelper';
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { ComponentEventHelper } from '@/client/widgets/core/ComponentEventHelper';
import { setDependentStyle } from '@/client/widgets/core/dependentStyle';
import { element } from '@/client/widgets/core/element';
import { createBlock } from '@/client/widgets/core/parts';
import { Html } from '@/utils/Html';
import { isBlank } from '@/utils/MobileUtils';
import { RichTextViewerPopup } from './RichTextViewerPopup';

/** A link that opens a formatted text in a popup. If the link has no text, a preview is shown above it. */
export class RichTextViewer extends AbstractWidget {
  /**
   * @param content a string is markup that a member wrote, and is cleaned; a function is called when the link is tapped
   */
  constructor(
    linkText: string | null,
    popupTitle: string | null,
    content: string | Html | (() => Promise<Html>),
  ) {
    super();
    const html = typeof content === 'string' ? cleanHtml(content) : content;
    const ownText = isBlank(linkText) ? null : linkText;
    const preview = ownText || !(html instanceof Html) ? '' : toPlainText(html.markup);
    const link = element('div', 'richTextAnchor', ownText ?? message('UI.view'));
    setDependentStyle(link, 'title', ownText !== null);
    ComponentEventHelper.addTapHandler(link, async () => {
      const shown = html instanceof Html ? html : await html();
      new RichTextViewerPopup(popupTitle, shown).setVisible(true);
    });
    this.initWidget(createBlock('', !isBlank(preview) && element('div', 'richTextValue', preview), link));
  }
}
