/*
 * Lays out an icon followed by a message in one block. The message goes in through `setContent`,
 * because it may be `Html` as well as plain text.
 */
import type { Icon } from '@/client/model/Icon';
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';
import { glyph } from '@/client/widgets/core/glyph';
import { type Html, setContent } from '@/utils/Html';
import { createBlock } from '../core/parts';

export class IconMessage extends AbstractWidget {
  constructor(icon: Icon, text: string | Html) {
    super();
    const content = element('div', 'message');
    setContent(content, text);
    this.initWidget(createBlock('', glyph(icon, 'icon'), content));
  }
}
