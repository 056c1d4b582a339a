import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { createBlock, createPart, type Optional, type Part, present } from '@/client/widgets/core/parts';
import { createPicture, type Picture } from '@/client/widgets/images/createPicture';
import { ImagePanel } from '@/client/widgets/images/ImagePanel';
import { fitFigure } from './fitFigure';

export interface Party {
  readonly picture: Picture;
  readonly name: Part;
  readonly onTap?: Optional<() => void>;
}

/** The parts from top to bottom. Those that are missing are left out. */
export interface DetailsHeadOptions {
  /** The icon of an outcome, such as a tick: mostly a `CircleBox`. */
  readonly mark?: Part;
  /** The picture of what the page shows: a voucher, a user, an order. */
  readonly picture?: Optional<Picture>;
  readonly title?: Part;
  /** A sentence with an amount in bold. The amount is shown large, on a line of its own. */
  readonly heading?: Part;
  /** An amount without a sentence. */
  readonly amount?: Part;
  readonly party?: Optional<Party>;
  /** Whose money moves, for users who act for somebody else. */
  readonly payer?: Part;
  /** Small text, or a status chip. */
  readonly caption?: Part;
}

/** The top of a confirmation, a result or a details page: mostly the other party and the amount. */
export class DetailsHead extends AbstractWidget {
  constructor(options: DetailsHeadOptions = {}) {
    super();
    this.initWidget(createBlock('detailsHead'));
    this.show(options);
  }

  /** Replaces everything that the head showed before. */
  show({ mark, picture, title, heading, amount, party, payer, caption }: DetailsHeadOptions): void {
    const parts = present([
      createPart('detailsMark', mark),
      picture && createPicture(picture, 'circlePicture').element,
      createPart('detailsTitle', title),
      createPart('detailsHeading infoBox infoBoxLabelMediumLeft infoBoxTitle', heading),
      createPart('detailsAmount', amount),
      party && new ImagePanel(party).element,
      createPart('detailsPayer', payer),
      createPart('detailsCaption', caption),
    ]);
    this.element.replaceChildren(...parts);
    for (const figure of this.element.querySelectorAll<HTMLElement>('.detailsAmount, .detailsHeading b')) {
      fitFigure(figure);
    }
  }
}
