import type { Icon } from '@/client/model/Icon';
import { glyphButton } from '@/client/widgets/buttons/glyphButton';
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { ComponentEventHelper } from '@/client/widgets/core/ComponentEventHelper';
import { createBlock, createPart, type Optional, type Part, present } from '@/client/widgets/core/parts';
import { createPicture, type Picture } from '@/client/widgets/images/createPicture';
import { truncate } from '@/utils/MobileUtils';

/** A button with a picture at the end of a row. A tap on it isn't a tap on the row. */
export interface RowAction {
  readonly icon: Icon;
  /** What a screen reader says for the picture. */
  readonly label: string;
  readonly onTap: () => void;
  readonly styleName?: string;
}

/** The contents of a row. Those that are missing or blank are left out. */
export interface ListRowOptions {
  readonly picture?: Optional<Picture>;
  /** An additional style name for the picture. */
  readonly pictureStyle?: string;
  /** A large square picture, for goods and vouchers. */
  readonly hasBigPicture?: boolean;
  readonly title?: Part;
  /** Additional style names for the title. */
  readonly titleStyle?: string;
  /** Small text below the title, mostly the date. */
  readonly sub?: Part;
  readonly lines?: readonly Part[];
  /** Free text, which is shortened if it is long. */
  readonly description?: Part;
  /** A status chip below the lines. */
  readonly status?: Part;
  /** Shown at the right, mostly an amount. */
  readonly figure?: Part;
  /** Small text below the figure. */
  readonly caption?: Part;
  readonly actions?: readonly Optional<RowAction>[];
}

/** Descriptions are cut here and not by CSS: clipping each row would make long lists scroll less smoothly. */
const DESCRIPTION_LENGTH = 80;

/** The row of most lists. */
export class ListRow extends AbstractWidget {
  constructor(options: ListRowOptions) {
    super();
    const { picture, pictureStyle, hasBigPicture, actions = [] } = options;
    const pictureStyles = present(['listPicture', hasBigPicture && 'listPictureBig', pictureStyle]);
    this.initWidget(
      createBlock(
        'rowContent',
        picture && createPicture(picture, ...pictureStyles),
        createInfo(options),
        createActions(present(actions)),
      ),
    );
  }
}

function createInfo(options: ListRowOptions): HTMLElement {
  const { title, titleStyle = '', sub, lines = [], description, status, figure, caption } = options;
  const text = typeof description === 'string' ? truncate(description, DESCRIPTION_LENGTH) : description;
  const left = createBlock(
    'rowInfoLeft',
    createPart(`rowTitle ${titleStyle}`.trim(), title),
    createPart('rowSub', sub),
    ...lines.map((line) => createPart('rowInfo', line)),
    createPart('rowDescription', text),
    createPart('rowInfo rowInfo-status', status),
  );
  const right = present([createPart('rowFigure', figure), createPart('rowCaption', caption)]);
  return createBlock('rowInfoContainer', left, right.length > 0 && createBlock('rowInfoRight', ...right));
}

function createActions(actions: readonly RowAction[]): HTMLElement | null {
  return actions.length > 0 ? createBlock('rowInfoRight', ...actions.map(createAction)) : null;
}

function createAction({ icon, label, onTap, styleName = '' }: RowAction): HTMLElement {
  const button = glyphButton(`rowIcon ${styleName}`.trim(), icon, label);
  ComponentEventHelper.addTapHandler(button, onTap, true);
  return button;
}
