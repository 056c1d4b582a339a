/*
 * Stacks one block for each advertisement: a picture, the title and, where there is one, a summary
 * of the address. The blocks are built once from the given array, and a tap on a picture opens
 * that advertisement.
 */
import { Icon } from '@/client/model/Icon';
import { formatter } from '@/client/utils/format/MobileFormatter';
import { shell } from '@/client/utils/shell';
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { ComponentEventHelper } from '@/client/widgets/core/ComponentEventHelper';
import { LabelField } from '@/client/widgets/fields/text/LabelField';
import type { AdResult } from '@/rest/model/marketplace/Advertisement';
import { isBlank, truncate } from '@/utils/MobileUtils';
import { createBlock } from '../core/parts';
import { createPicture } from '../images/createPicture';

const NAME_LENGTH = 50;

/** Shown when the user taps a marker on the map: the advertisements at that place. */
export class AdAddressInfoPanel extends AbstractWidget {
  constructor(ads: readonly AdResult[]) {
    super();
    this.initWidget(createBlock('infoWindowForm', ...ads.map(createInfo)));
  }
}

function createInfo({ id, name = '', image, address }: AdResult): HTMLElement {
  // Serves as both the visible label and the picture's accessible name, so the two stay the same.
  // A missing name counts as empty.
  const title = truncate(name, NAME_LENGTH);
  const picture = createPicture({ image, icon: Icon.NO_IMAGE }, 'circlePicture');
  picture.addStyleName('circlePicture-small');
  picture.element.setAttribute('aria-label', title);
  const open = () => shell().navigation.open('VIEW_AD', { id });
  // The handler is on the picture alone, not on the title or the address.
  ComponentEventHelper.addTapHandler(picture, open);
  const centred = createBlock('centerAligned', picture);

  const label = new LabelField(title);
  label.addStyleName('gm-title');
  const info = createBlock('fieldContainer gm-iw', centred, label);
  // Without an address the summary is empty, and the check below then adds no label.
  const summary = address ? formatter().formatAddressSummary(address) : '';
  if (!isBlank(summary)) info.append(new LabelField(summary).element);
  return info;
}
