import { type Content, elementOf } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';
import { split } from '@/utils/MobileUtils';
import { RowList } from './RowList';
import { makeTappable } from './rowTaps';

/** A list that is loaded at once, without pages. Its items are given or requested from the server. */
export class SimpleList<T> extends RowList<T> {
  private isSeparated = false;
  private hasPressedStyle = false;
  private isTiled = false;
  private dataHandler: ((items: readonly T[]) => void) | null = null;

  constructor(private items: readonly T[] | null = null) {
    super();
  }

  override setRowClickHandler(handler: (item: T) => void): void {
    super.setRowClickHandler(handler);
    this.content.classList.add('listContent-action');
  }

  setNoResultsWidget(widget: Content): void {
    delete this.noResults.dataset.icon;
    this.noResults.replaceChildren(elementOf(widget));
  }

  /** The handler gets the items of each response before they are drawn. */
  setDataHandler(handler: (items: readonly T[]) => void): void {
    this.dataHandler = handler;
  }

  /** Shows each row in a block of its own. */
  setSeparatedRows(): void {
    this.isSeparated = true;
    this.container.classList.remove('listContainer');
    this.content.classList.remove('listContent');
  }

  setPressedStyle(): void {
    this.hasPressedStyle = true;
  }

  setTiled(): void {
    this.isTiled = true;
  }

  setTitleWithStyle(title: string, styleName: string): void {
    this.setTitle(title);
    this.title.addStyleName(...split(styleName, ' '));
  }

  /** Draws the items, or requests them first if there are none. Resolves once they are drawn; rejects on an error. */
  async load(): Promise<void> {
    if (this.items) {
      this.draw();
      return;
    }
    this.askAgain = () => this.load();
    const answer = this.turn.renew().load(() => this.fetchData(), {});
    this.receiveData(
      await answer.finally(() => this.dropQuestion()).catch((error) => this.throwFailure(error)),
    );
  }

  setItems(items: readonly T[]): void {
    this.dropQuestion();
    this.items = items;
    this.draw();
  }

  reload(): Promise<void> {
    this.items = null;
    this.empty();
    return this.load();
  }

  receiveData(items: readonly T[] | null): void {
    this.dropQuestion();
    this.items = items;
    this.onDataReceived(items ?? []);
    this.draw();
  }

  /** Subclasses request their items here. By default there are none. */
  protected async fetchData(): Promise<readonly T[] | null> {
    return null;
  }

  protected onDataReceived(items: readonly T[]): void {
    this.dataHandler?.(items);
  }

  protected override showsPress(): boolean {
    return this.hasPressedStyle;
  }

  private draw(): void {
    this.empty();
    if (!this.items || this.items.length === 0) {
      this.content.append(this.noResults);
      this.announce();
      return;
    }
    for (const item of this.items) {
      const content = this.resolve(item);
      if (content) this.rows.set(this.createRow(content), item);
    }
    this.content.append(...this.rows.keys());
  }

  private createRow(widget: HTMLElement): HTMLElement {
    const row = this.isSeparated ? element('div', 'listContainer separatedRow rowWrapper') : widget;
    if (row !== widget) row.append(widget);
    row.classList.toggle('tiled', this.isTiled);
    if (this.rowClickHandler) makeTappable(row, this.rowClickHandler);
    return row;
  }

  private empty(): void {
    this.rows.clear();
    this.content.replaceChildren();
  }
}
