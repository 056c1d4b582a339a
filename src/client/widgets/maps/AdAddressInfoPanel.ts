import { Icon } from '@/client/model/Icon';
import { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import { Parameters } from '@/client/model/Parameters';
import { formatter } from '@/client/utils/format/MobileFormatter';
import { shell } from '@/client/utils/shell';
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { ComponentEventHelper } from '@/client/widgets/core/ComponentEventHelper';
import { element } from '@/client/widgets/core/element';
import { LabelField } from '@/client/widgets/fields/text/LabelField';
import { ThumbnailHolder } from '@/client/widgets/images/ThumbnailHolder';
import { ContentHelper, ImageSize } from '@/rest/files/ContentHelper';
import type { AdResult } from '@/rest/model/marketplace/Advertisement';
import { isBlank, truncate } from '@/utils/MobileUtils';

const NAME_LENGTH = 50;

/** What a marker on the map tells of the advertisements at its place. */
export class AdAddressInfoPanel extends AbstractWidget {
  constructor(ads: readonly AdResult[]) {
    super();
    const panel = element('div', 'infoWindowForm');
    panel.append(...ads.map(createInfo));
    this.initWidget(panel);
  }
}

function createInfo({ id, name = '', image, address }: AdResult): HTMLElement {
  const title = truncate(name, NAME_LENGTH);
  const picture = new ThumbnailHolder();
  picture.addStyleName('circlePicture', 'circlePicture-small');
  if (image) picture.loadImage(ContentHelper.getImageUrl(image, ImageSize.SMALL));
  else picture.setIcon(Icon.NO_IMAGE, true);
  picture.element.setAttribute('aria-label', title);
  const open = () => shell().navigation.open(MobilePageAnchor.VIEW_AD, Parameters.ofIds(id));
  ComponentEventHelper.addTapHandler(picture, open);
  const centred = element('div', 'centerAligned');
  centred.append(picture.element);

  const label = new LabelField(title);
  label.addStyleName('gm-title');
  const info = element('div', 'fieldContainer gm-iw');
  info.append(centred, label.element);
  const summary = address ? formatter().formatAddressSummary(address) : '';
  if (!isBlank(summary)) info.append(new LabelField(summary).element);
  return info;
}
