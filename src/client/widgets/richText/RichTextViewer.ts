import { cleanHtml, toPlainText } from '@/client/utils/text/cleaner';
import { message } from '@/client/utils/text/TranslationHelper';
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { ComponentEventHelper } from '@/client/widgets/core/ComponentEventHelper';
import { setDependentStyle } from '@/client/widgets/core/dependentStyle';
import { element } from '@/client/widgets/core/element';
import { Html } from '@/utils/Html';
import { isBlank } from '@/utils/MobileUtils';
import { RichTextViewerPopup } from './RichTextViewerPopup';

/** A link that opens a formatted text in a popup. If the link has no text, a preview is shown above it. */
export class RichTextViewer extends AbstractWidget {
  /** @param content a string is markup that a member wrote, and is cleaned */
  constructor(linkText: string | null, popupTitle: string | null, content: string | Html) {
    super();
    const html = content instanceof Html ? content : cleanHtml(content);
    const ownText = isBlank(linkText) ? null : linkText;
    const panel = element('div');
    const preview = ownText ? '' : toPlainText(html.markup);
    if (!isBlank(preview)) panel.append(element('div', 'richTextValue', preview));

    const link = element('div', 'richTextAnchor', ownText ?? message('UI.view'));
    setDependentStyle(link, 'title', ownText !== null);
    ComponentEventHelper.addTapHandler(link, () =>
      new RichTextViewerPopup(popupTitle, html).setVisible(true),
    );
    panel.append(link);
    this.initWidget(panel);
  }
}
