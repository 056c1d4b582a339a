import { AbstractWidget, elementOf } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';
import { LatestRequest } from '@/client/widgets/core/LatestRequest';
import { LabelField } from '@/client/widgets/fields/text/LabelField';
import type { RowResolver } from './RowResolver';
import { addRowTaps } from './rowTaps';

/** Base of the lists: a title above the rows that show the items. */
export abstract class RowList<T> extends AbstractWidget {
  protected readonly request = new LatestRequest();
  protected readonly rows = new Map<Element, T>();
  protected readonly title = new LabelField();
  protected readonly container = element('div', 'listContainer');
  protected readonly content = element('div', 'listContent');
  protected rowClickHandler: ((item: T) => void) | null = null;
  private rowResolver: RowResolver<T> | null = null;

  constructor() {
    super();
    this.title.addStyleName('infoBox', 'infoBoxTitle', 'infoBoxLabelMediumLeft');
    this.title.setVisible(false);
    this.container.id = 'list';
    this.container.append(this.content);
    const panel = element('div', 'listWrapper');
    panel.append(this.title.element, this.container);
    this.initWidget(panel);
    addRowTaps(this.content, {
      isTappable: () => this.rowClickHandler !== null,
      showsPress: () => this.showsPress(),
      onTap: (row) => this.onRowTap(row),
    });
  }

  setRowResolver(resolver: RowResolver<T>): void {
    this.rowResolver = resolver;
  }

  setRowClickHandler(handler: (item: T) => void): void {
    this.rowClickHandler = handler;
  }

  setTitle(title: string): void {
    this.title.setText(title);
    this.title.setVisible(true);
  }

  /** Whether a row looks pressed under the finger. */
  protected showsPress(): boolean {
    return this.rowClickHandler !== null;
  }

  /** What shows the item; null for one that isn't shown. */
  protected resolve(item: T): HTMLElement | null {
    if (!this.rowResolver) throw new Error('A row resolver must be set.');
    const content = this.rowResolver(item);
    return content && elementOf(content);
  }

  protected onRowTap(row: HTMLElement): void {
    const item = this.rows.get(row);
    if (item !== undefined) this.rowClickHandler?.(item);
  }
}
