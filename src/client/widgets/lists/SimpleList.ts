import { message } from '@/client/utils/text/TranslationHelper';
import { type Content, elementOf } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';
import { LabelField } from '@/client/widgets/fields/text/LabelField';
import type { ApiCallback } from '@/rest/ApiCallback';
import { split } from '@/utils/MobileUtils';
import { RowList } from './RowList';
import { makeTappable } from './rowTaps';

/** A list that comes whole: with its items given, or fetched at once. */
export class SimpleList<T> extends RowList<T> {
  private isSeparated = false;
  private hasPressedStyle = false;
  private isTiled = false;
  private readonly noResults = element('div', 'noResults');

  constructor(private items: readonly T[] | null = null) {
    super();
    this.setNoResultsWidget(new LabelField(message('UI.noSearchResults')));
  }

  override setRowClickHandler(handler: (item: T) => void): void {
    super.setRowClickHandler(handler);
    this.content.classList.add('listContent-action');
  }

  setNoResultsWidget(widget: Content): void {
    this.noResults.replaceChildren(elementOf(widget));
  }

  /** Each row stands in a block of its own. */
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

  /** Draws the items, or fetches them when there are none yet. */
  load(): void {
    if (this.items) {
      this.draw();
      return;
    }
    this.fetchData(this.request.start((items) => this.receiveData(items)));
  }

  setItems(items: readonly T[]): void {
    this.request.drop();
    this.items = items;
    this.load();
  }

  /** Fetches anew. What is still on its way belongs to the former question. */
  reload(): void {
    this.items = null;
    this.empty();
    this.load();
  }

  receiveData(items: readonly T[] | null): void {
    this.request.drop();
    this.items = items;
    this.onDataReceived();
    this.draw();
  }

  /** Without a source of its own the list has no items. */
  protected fetchData(callback: ApiCallback<readonly T[] | null>): void {
    callback.onSuccess(null);
  }

  protected onDataReceived(): void {}

  protected override showsPress(): boolean {
    return this.hasPressedStyle;
  }

  private draw(): void {
    this.empty();
    if (!this.items || this.items.length === 0) {
      this.content.append(this.noResults);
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
    if (this.rowClickHandler) makeTappable(row);
    return row;
  }

  private empty(): void {
    this.rows.clear();
    this.content.replaceChildren();
  }
}
