/*
 * Builds a panel from the given options and the class names that a subclass supplies: a holder
 * with a picture or an icon, then the name and the subtitle if there are any. All of it is put
 * together in the constructor, and afterwards the class only offers to add a tap handler.
 */
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { ComponentEventHelper } from '@/client/widgets/core/ComponentEventHelper';
import { element } from '@/client/widgets/core/element';
import { createBlock } from '@/client/widgets/core/parts';
import { ContentHelper, ImageSize } from '@/rest/files/ContentHelper';
import type { StoredFile } from '@/rest/model/common/StoredFile';
import { type Html, setContent } from '@/utils/Html';
import { ThumbnailHolder } from './ThumbnailHolder';

export interface ImagePanelOptions {
  readonly name: string | null;
  readonly subtitle?: string | Html | null;
  readonly image?: StoredFile | null;
  /** Shown when there is no picture. */
  readonly icon: string;
  /** Whether `icon` is a character of the icon font. */
  readonly isIcon?: boolean;
}

interface PanelStyles {
  readonly panel: string;
  readonly holder: string;
  readonly title?: string;
  readonly subtitle?: string;
}

/** A picture with a name beside it. */
export abstract class BaseImagePanel extends AbstractWidget {
  constructor(options: ImagePanelOptions, styles: PanelStyles) {
    super();
    const { name, subtitle = null, image, icon, isIcon = false } = options;
    const holder = new ThumbnailHolder();
    // The holder style may list several classes: 'a b' is passed on as 'a', 'b' and 'userColor'.
    holder.addStyleName(...styles.holder.split(' '), 'userColor');
    // A picture takes precedence, and the icon is used only when the image is null or missing.
    if (image) holder.loadImage(ContentHelper.getImageUrl(image, ImageSize.SMALL));
    else holder.setIcon(icon, isIcon);
    const panel = createBlock(styles.panel, holder);
    if (name !== null) panel.append(element('span', styles.title, name));
    // A missing subtitle has become null through its default above, so neither case adds a span.
    // An empty string does add one.
    if (subtitle !== null) setContent(panel.appendChild(element('span', styles.subtitle)), subtitle);
    this.initWidget(panel);
  }

  addTapHandler(command: () => void): void {
    ComponentEventHelper.addTapHandler(this, command);
  }
}
