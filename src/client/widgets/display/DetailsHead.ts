import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { createBlock, createPart, type Optional, type Part, present } from '@/client/widgets/core/parts';
import { createPicture, type Picture } from '@/client/widgets/images/createPicture';
import { ImagePanel } from '@/client/widgets/images/ImagePanel';

export interface Party {
  readonly picture: Picture;
  readonly name: Part;
  readonly onTap?: Optional<() => void>;
}

/** From the top down; what is absent is left out. */
export interface DetailsHeadOptions {
  /** How it ended, mostly a `CircleBox`. */
  readonly mark?: Part;
  /** Of what the page is about: a voucher, a user, an order. */
  readonly picture?: Optional<Picture>;
  readonly title?: Part;
  /** A sentence with the amount in bold, which stands large in a line of its own. */
  readonly heading?: Part;
  /** An amount without a sentence. */
  readonly amount?: Part;
  readonly party?: Optional<Party>;
  /** Small print, or a status chip. */
  readonly caption?: Part;
}

/** The top of a confirmation, a result or a details page: who and how much. */
export class DetailsHead extends AbstractWidget {
  constructor(options: DetailsHeadOptions = {}) {
    super();
    this.initWidget(createBlock('detailsHead'));
    this.show(options);
  }

  /** Takes the place of all that it showed. */
  show({ mark, picture, title, heading, amount, party, caption }: DetailsHeadOptions): void {
    const parts = present([
      createPart('detailsMark', mark),
      picture && createPicture(picture, 'circlePicture').element,
      createPart('detailsTitle', title),
      createPart('detailsHeading infoBox infoBoxLabelMediumLeft infoBoxTitle', heading),
      createPart('detailsAmount', amount),
      party && new ImagePanel(party).element,
      createPart('detailsCaption', caption),
    ]);
    this.element.replaceChildren(...parts);
  }
}
