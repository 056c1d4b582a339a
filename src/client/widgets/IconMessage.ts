/*
 * Puts an icon before a message in one block. The message goes through setContent, so it may be
 * plain text or Html, while the icon stays a separate element.
 */
import type { Icon } from '@/client/model/Icon';
import { type Html, setContent } from '@/utils/Html';
import { AbstractWidget } from './AbstractWidget';
import { element } from './element';
import { glyph } from './glyph';

export class IconMessage extends AbstractWidget {
  constructor(icon: Icon, text: string | Html) {
    super();
    const content = element('div', 'message');
    setContent(content, text);
    const panel = element('div');
    panel.append(glyph(icon, 'icon'), content);
    this.initWidget(panel);
  }
}
