import { Icon } from '@/client/model/Icon';
import { shell } from '@/client/utils/shell';
import { Turn } from '@/client/utils/Turn';
import { message } from '@/client/utils/text/TranslationHelper';
import { AbstractWidget, elementOf } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';
import { createBlock } from '@/client/widgets/core/parts';
import { isShown, whileShown } from '@/client/widgets/core/whileShown';
import { LabelField } from '@/client/widgets/fields/text/LabelField';
import { announceResults } from './announceResults';
import type { RowResolver } from './RowResolver';
import { addRowTaps } from './rowTaps';

/** Base of the lists: a title, and a row for each item. */
export abstract class RowList<T> extends AbstractWidget {
  protected turn = new Turn();
  /** Repeats the request whose response the list still waits for; null when there is none. */
  protected askAgain: (() => void) | null = null;
  protected readonly noResults = element('div', 'noResults');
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
    const panel = createBlock('listWrapper', this.title, this.container);
    this.initWidget(panel);
    addRowTaps(this.content, {
      isTappable: () => this.rowClickHandler !== null,
      showsPress: () => this.showsPress(),
      onTap: (row) => this.onRowTap(row),
    });
    this.setEmptyText(message('UI.noSearchResults'), Icon.MAGNIFIER);
    // If the user leaves the page, the response is dropped: send the request again when they come back.
    whileShown(panel, () => {
      if (!this.turn.isRunning) this.askAgain?.();
      // Whoever comes back to a row hears that row.
      if (!panel.contains(document.activeElement)) this.announce();
      return () => {};
    });
  }

  /** Ties the list to its page: responses to requests that it sends while another page is shown are dropped. */
  setTurn(turn: Turn): void {
    this.turn = turn;
  }

  /** The text for a list without rows. */
  setEmptyText(text: string, icon?: Icon): void {
    this.noResults.textContent = text;
    if (icon) this.noResults.dataset.icon = icon;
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

  /**
   * A list is often loaded right after a save. Keep the notice that the save succeeded beside the error, or the
   * user would save again.
   */
  protected throwFailure(error: unknown): never {
    shell().notices.setInfoAside();
    throw error;
  }

  /** Lets a screen reader say that the list is empty, once the user can see it. */
  protected announce(): void {
    if (this.noResults.isConnected && isShown(this.element)) {
      announceResults(0, false, this.noResults.textContent ?? '');
    }
  }

  /** Makes the list ignore the response to an earlier request. */
  protected dropQuestion(): void {
    this.turn.renew();
    this.askAgain = null;
  }

  /** Whether a row is highlighted while it is pressed. */
  protected showsPress(): boolean {
    return this.rowClickHandler !== null;
  }

  /** The element that shows the item; null for an item that isn't shown. */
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
