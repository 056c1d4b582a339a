/*
 * Draws one row per item and passes taps on a row back with its item. Loading draws the items at
 * hand or else asks fetchData, whose answer arrives in receiveData, is stored and then drawn. A
 * subclass supplies the source by overriding fetchData and may react in onDataReceived. Handlers
 * and row styles are read while rows are created, so they belong before the first load; later
 * changes reach the rows only with the next drawing.
 */
import { message } from '@/client/utils/TranslationHelper';
import type { ApiCallback } from '@/rest/ApiCallback';
import { AbstractWidget, type Content, elementOf } from './AbstractWidget';
import { element } from './element';
import { LabelField } from './LabelField';
import { LatestRequest } from './LatestRequest';
import type { RowResolver } from './RowResolver';
import { addRowTaps, makeTappable } from './rowTaps';

/** A list that comes whole: with its items given, or fetched at once. */
export class SimpleList<T> extends AbstractWidget {
  private readonly request = new LatestRequest();
  private rowResolver: RowResolver<T> | null = null;
  private rowClickHandler: ((item: T) => void) | null = null;
  private isSeparated = false;
  private hasPressedStyle = false;
  private isTiled = false;
  /**
   * Links each drawn row to its item, in display order. It is refilled with every drawing, so a
   * tap finds the item that is on screen.
   */
  private readonly rows = new Map<Element, T>();

  private readonly title = new LabelField();
  private readonly container = element('div', 'listContainer');
  private readonly content = element('div', 'listContent');
  private readonly noResults = element('div', 'noResults');

  constructor(private items: readonly T[] | null = null) {
    super();
    this.title.addStyleName('infoBox', 'infoBoxTitle', 'infoBoxLabelMediumLeft');
    this.title.setVisible(false);
    this.container.id = 'list';
    this.container.append(this.content);
    this.setNoResultsWidget(new LabelField(message('UI.noSearchResults')));
    const panel = element('div', 'listWrapper');
    panel.append(this.title.element, this.container);
    this.initWidget(panel);
    // The taps are registered once on the content element, which outlives its rows, and the
    // callbacks read the handler and pressed style at the time of the tap.
    addRowTaps(this.content, {
      isTappable: () => this.rowClickHandler !== null,
      onTap: (row) => this.onRowTap(row),
      getPressedStyle: () => (this.hasPressedStyle ? 'rowWrapper-active' : null),
    });
  }

  setRowResolver(resolver: RowResolver<T>): void {
    this.rowResolver = resolver;
  }

  setRowClickHandler(handler: (item: T) => void): void {
    this.rowClickHandler = handler;
    this.content.classList.add('listContent-action');
  }

  setNoResultsWidget(widget: Content): void {
    this.noResults.replaceChildren(elementOf(widget));
  }

  /** Each row stands in a block of its own. */
  setSeparatedRows(): void {
    // The list's frame moves from the container to the rows: createRow gives each wrapper the
    // listContainer class that is removed here.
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

  setTitle(title: string): void {
    this.title.setText(title);
    this.title.setVisible(true);
  }

  setTitleWithStyle(title: string, styleName: string): void {
    this.setTitle(title);
    // The style names are added one by one, so 'a b' becomes two names.
    if (styleName) this.title.addStyleName(...styleName.split(' '));
  }

  /** Draws the items, or fetches them when there are none yet. */
  load(): void {
    // An empty array counts as loaded and shows the no-results widget; only null leads to a fetch.
    if (this.items) {
      this.draw();
      return;
    }
    this.fetchData(this.request.start((items) => this.receiveData(items)));
  }

  setItems(items: readonly T[]): void {
    // The request is dropped first because the given items replace whatever it was fetching.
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
    // The hook runs between storing and drawing, so an override already sees the new items'
    // arrival but not their rows.
    this.onDataReceived();
    this.draw();
  }

  /** Without a source of its own the list has no items. */
  protected fetchData(callback: ApiCallback<readonly T[] | null>): void {
    callback.onSuccess(null);
  }

  protected onDataReceived(): void {}

  private draw(): void {
    this.empty();
    if (!this.items || this.items.length === 0) {
      this.content.append(this.noResults);
      return;
    }
    const { rowResolver } = this;
    // The resolver is needed only once there are items; an empty list draws without one.
    if (!rowResolver) throw new Error('A row resolver must be set.');
    for (const item of this.items) {
      const widget = rowResolver(item);
      if (widget) this.rows.set(this.createRow(elementOf(widget)), item);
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

  private onRowTap(row: HTMLElement): void {
    const item = this.rows.get(row);
    // Comparing with undefined keeps items such as 0 or an empty string tappable.
    if (item !== undefined) this.rowClickHandler?.(item);
  }
}
