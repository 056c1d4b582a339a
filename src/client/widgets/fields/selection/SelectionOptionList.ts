/*
 * Turns the options of a selection into rows that can be ticked, grouped under headings and
 * searched. Options and resolvers are only stored until `renderOptions` creates the rows from
 * them. The rows reach the page through `drawRows`, at once if the popup is connected and
 * otherwise when it becomes visible. A tap goes from the row to `select`, which settles the ticks
 * of the other rows by the mode. The ticks live in the rows and `getSelectedValues` reads them
 * there, so rendering again starts without any.
 */
import { formatter } from '@/client/utils/format/MobileFormatter';
import { message } from '@/client/utils/text/TranslationHelper';
import { ActionButton } from '@/client/widgets/buttons/ActionButton';
import { elementOf } from '@/client/widgets/core/AbstractWidget';
import { setDependentStyle } from '@/client/widgets/core/dependentStyle';
import { element } from '@/client/widgets/core/element';
import { uniqueName } from '@/client/widgets/core/uniqueName';
import { announceResults } from '@/client/widgets/lists/announceResults';
import type { RowResolver } from '@/client/widgets/lists/RowResolver';
import { isBlank, split } from '@/utils/MobileUtils';
import { areEqual, type Comparator } from './Comparator';
import { followHierarchy } from './followHierarchy';
import type { OptionResolver } from './OptionResolver';
import { OptionsPopup } from './OptionsPopup';
import { SelectionOptionRow } from './SelectionOptionRow';

export const OptionMode = { SINGLE: 'single', MULTI: 'multiple' } as const;
export type OptionMode = (typeof OptionMode)[keyof typeof OptionMode];

const UNCATEGORIZED = 'uncategorized';

/** The popup with the options of a selection. Ticked options are selected only once the user confirms. */
export class SelectionOptionList<O> extends OptionsPopup {
  protected options: readonly O[] = [];
  protected rows: SelectionOptionRow<O>[] = [];
  /** Subclasses can add content below the options here. */
  protected readonly extraPanel = element('div');
  protected readonly confirmButton = new ActionButton({ key: 'UI.confirm', onTap: () => this.confirm() });
  private readonly clearButton = new ActionButton({ key: 'UI.clearSelection', isSecondary: true });
  private readonly title = element(
    'div',
    'infoBox infoBoxLabelMediumLeft infoBoxLabelSpace infoBoxLabelBordered',
  );
  /**
   * Maps each heading to the rows below it, so that `search` can hide a heading along with its
   * last visible row. Stays empty if the list has no categories.
   */
  private readonly groups = new Map<HTMLElement, readonly SelectionOptionRow<O>[]>();
  private mode: OptionMode = OptionMode.SINGLE;
  private resolver: OptionResolver<O> | null = null;
  private rowResolver: RowResolver<O> | null = null;
  private comparator: Comparator<O> | null = null;
  private searchFilter: ((text: string) => readonly O[]) | null = null;
  private removal: { handler: (option: O) => void; isRemovable: (option: O) => boolean } | null = null;
  private radioGroup: string | null = null;

  constructor() {
    super();
    const { searchBox } = this;
    searchBox.addStyleName('optionsSearch');
    searchBox.setPlaceholder(message('UI.search'));
    searchBox.setVisible(false);
    searchBox.addInstantChangeHandler(() => this.search());
    this.noResult.hidden = true;
    this.clearButton.setEnabled(false);
    this.clearButton.setClickHandler(() => this.clearSelection());
    this.actionsPanel.prepend(this.confirmButton.element);
    this.addContent(this.title, searchBox, this.optionsContainer, this.extraPanel, this.actionsPanel);
  }

  /** Also sets the default title of the mode, unless the popup already has a title. */
  setOptionMode(mode: OptionMode): void {
    this.mode = mode;
    this.contentBox.classList.add(`${mode}Option`);
    const title = message(mode === OptionMode.SINGLE ? 'UI.selectOption' : 'UI.selectOptions');
    // The title is empty until someone sets it, so a title that was set before the mode survives.
    if (!this.title.textContent) this.setTitle(title);
  }

  setTitle(text: string): void {
    this.title.textContent = text;
    this.setLabel(text);
  }

  setConfirmText(text: string): void {
    this.confirmButton.setText(text, 'confirm');
  }

  getOptionResolver(): OptionResolver<O> | null {
    return this.resolver;
  }

  setOptionResolver(resolver: OptionResolver<O>): void {
    this.resolver = resolver;
  }

  setRowResolver(resolver: RowResolver<O>): void {
    this.rowResolver = resolver;
  }

  setComparator(comparator: Comparator<O>): void {
    this.comparator = comparator;
  }

  getOptions(): readonly O[] {
    return this.options;
  }

  /** The list shows the new options after the next `renderOptions`. */
  setOptions(options: readonly O[] | null): void {
    // The rows of the former options stay until then, and `selectIndex` still counts in those
    // rows.
    this.options = options ?? [];
  }

  /** @param filter gives the options that match a typed text */
  setSearchFilter(filter: (text: string) => readonly O[]): void {
    this.searchFilter = filter;
    this.searchBox.setVisible(true);
  }

  /** Applies to the rows that are created after this call. */
  setRemoveHandler(handler: (option: O) => void, isRemovable: (option: O) => boolean = () => true): void {
    this.removal = { handler, isRemovable };
  }

  setClearSelectionVisible(isVisible: boolean): void {
    this.clearButton.setVisible(isVisible);
    // While the button is out of the panel, making it visible shows nothing.
    if (isVisible) this.actionsPanel.append(this.clearButton.element);
    else this.clearButton.element.remove();
  }

  /** Has no effect unless `setClearSelectionVisible` has put the button into the popup. */
  showClearSelection(): void {
    this.clearButton.setVisible(true);
  }

  /** Lets the user tick only one row. Applies to the rows that are created after this call. */
  useRadioButtons(): void {
    // Radio buttons with the same name switch each other off, so two lists that shared one name
    // would also share a single tick.
    this.radioGroup = uniqueName('kind');
  }

  /**
   * Needs the mode, the radio buttons, the remove handler and the option resolver to be set
   * before, because `createRow` reads them right away. Former ticks are lost with the former rows.
   */
  renderOptions(): void {
    this.optionsPanel.replaceChildren();
    this.groups.clear();
    this.rows = this.options.map((option) => this.createRow(option));
    this.enableClearing();
    // Reading the element of a row builds it. A popup that isn't on the page therefore leaves its
    // panel empty, which tells `setVisible` to draw the rows later.
    if (this.element.isConnected) this.drawRows();
  }

  private drawRows(): void {
    // This entry exists from the start, so a second one means that some option has a named
    // category. It also puts the options without a category first; the others follow in the order
    // in which their names first occur.
    const categories = new Map<string, SelectionOptionRow<O>[]>([[UNCATEGORIZED, []]]);
    for (const row of this.rows.filter(({ option }) => option !== null)) {
      const name = this.resolver?.getGroup(row.option) ?? UNCATEGORIZED;
      categories.set(name, [...(categories.get(name) ?? []), row]);
    }
    const isCategorized = categories.size > 1;
    setDependentStyle(this.contentBox, 'categorized', isCategorized);
    if (!isCategorized) {
      // Without categories, the rows keep the order of the options, and a null option stays where
      // it is.
      this.addRowGroup(this.rows, null);
      return;
    }
    // A null option in first place stands above all headings. For null, "x:a", "b" and "x:d",
    // where "x" is the category, the list shows null, the heading for uncategorized options, "b",
    // the heading "x", "a" and "d".
    if (this.options[0] === null) this.addRowGroup(this.rows.slice(0, 1), null);
    for (const [name, rows] of categories) {
      if (rows.length > 0)
        this.addRowGroup(rows, name === UNCATEGORIZED ? message('UI.uncategorized') : name);
    }
  }

  getText(option: O): string {
    return this.resolver ? this.resolver.getText(option) : formatter().formatValue(option);
  }

  /** The widget that the row resolver creates for an option. */
  createOptionWidget(option: O): HTMLElement | null {
    const widget = this.rowResolver?.(option);
    return widget ? elementOf(widget) : null;
  }

  areEqual(one: O | null, other: O | null): boolean {
    return areEqual(this.comparator, one, other);
  }

  /**
   * The result has the order of the list, not that of the taps. A ticked row for the null option
   * adds null to it.
   */
  getSelectedValues(): O[] {
    return this.rows.filter((row) => row.isSelected()).map((row) => row.option);
  }

  selectIndex(index: number): void {
    const row = this.rows[index];
    // A `findIndex` without a match gives -1, which has no row, so nothing is ticked then.
    if (!row) return;
    row.setSelected(true);
    this.updateHierarchy(row);
    this.enableClearing();
  }

  unselectIndex(index: number): void {
    // Changes just this row; unlike `selectIndex`, it leaves parent and children as they are.
    this.rows[index]?.setSelected(false);
    this.enableClearing();
  }

  unselectAll(): void {
    for (const row of this.rows) row.setSelected(false);
    this.enableClearing();
  }

  /**
   * Only the ticks go. The field keeps its value until the user confirms.
   */
  clearSelection(): void {
    this.unselectAll();
  }

  /** The popup opens with all options, scrolled to the first ticked one. */
  override setVisible(visible: boolean): void {
    // Has to come before the search, which works on the drawn headings and rows.
    if (visible && !this.optionsPanel.hasChildNodes()) this.drawRows();
    if (visible && this.searchFilter) {
      this.searchBox.setText('');
      this.search();
    }
    super.setVisible(visible);
    const ticked = visible ? this.rows.find((row) => row.isSelected()) : null;
    if (!ticked) return;
    const { optionsContainer } = this;
    // Positions can only be measured once the popup is visible, hence after `super.setVisible`.
    // The top of the row lands in the middle: with a row at 600 and a container 400 high, the list
    // scrolls to 400.
    optionsContainer.scrollTop = ticked.element.offsetTop - optionsContainer.clientHeight / 2;
  }

  override onShow(): void {
    this.adjustSize();
  }

  /**
   * The styles fit the height of the popup to its rows and the screen. With a search box, that height is kept, or the
   * popup would change its size with every key.
   */
  protected adjustSize(): void {
    // While a text is typed, rows may be hidden, and the box would be fixed at a height too small
    // for the whole list.
    if (!this.searchFilter || !isBlank(this.searchBox.getText())) return;
    const { style } = this.contentBox;
    // Without this reset, the measurement below would return the height that was fixed the last
    // time.
    style.height = '';
    style.height = `${this.contentBox.offsetHeight}px`;
  }

  /** Runs after every tap on a row. */
  protected onOptionSelected(_option: O): void {}

  protected createRow(option: O): SelectionOptionRow<O> {
    // Called only when the row is built, so the text and the widget of an option come from the
    // resolvers that are set at that time.
    const createContent = () => {
      const text = this.getText(option);
      const content = this.createOptionWidget(option) ?? element('span', '', text);
      if (text) content.title = text;
      return content;
    };
    const row: SelectionOptionRow<O> = new SelectionOptionRow({
      option,
      createContent,
      styleNames: split(this.resolver?.getStyleName(option), ' '),
      isMulti: this.mode === OptionMode.MULTI,
      isDisabled: this.resolver?.isEnabled(option) === false,
      radioGroup: this.radioGroup,
      // Reads `row` on a tap, long after the constant has got its value.
      onSelected: () => this.select(row),
      onRemove: this.removal?.isRemovable(option) ? () => this.remove(row) : null,
    });
    return row;
  }

  protected addRowGroup(rows: readonly SelectionOptionRow<O>[], title: string | null): void {
    if (title !== null) {
      const heading = element('div', 'rowGroup', title);
      this.groups.set(heading, rows);
      this.optionsPanel.append(heading);
    }
    for (const row of rows) row.setDependentStyle('categorized', title !== null);
    this.optionsPanel.append(...rows.map((row) => row.element));
  }

  private select(row: SelectionOptionRow<O>): void {
    // The tapped row is ticked again after all were cleared, so a second tap on it doesn't clear
    // it. Rows without a check of their own get their tick only here.
    if (this.takesOnlyOne()) {
      for (const other of this.rows) other.setSelected(false);
      row.setSelected(true);
    } else if (row.option === null) {
      // The null option stands for no particular choice, so a tap on it leaves no row ticked, not
      // even its own.
      this.unselectAll();
    } else {
      // By now the row has taken over the state of its check box, which `updateHierarchy` passes
      // on to parent or children.
      this.rows.find(({ option }) => option === null)?.setSelected(false);
      this.updateHierarchy(row);
    }
    this.enableClearing();
    this.onOptionSelected(row.option);
  }

  private takesOnlyOne(): boolean {
    return this.mode === OptionMode.SINGLE || this.radioGroup !== null;
  }

  /** Adapts the ticks of the row's children or parent to its own, unless only one option can be selected. */
  private updateHierarchy(row: SelectionOptionRow<O>): void {
    // With a single choice, ticking an only child would tick its parent too, and two rows would be
    // selected.
    if (this.resolver && !this.takesOnlyOne()) followHierarchy(row, this.rows, this.resolver);
  }

  private remove(row: SelectionOptionRow<O>): void {
    row.element.remove();
    this.removal?.handler(row.option);
    // The row is still in `rows`, so with its tick `getSelectedValues` would go on returning the
    // removed option.
    row.setSelected(false);
  }

  private enableClearing(): void {
    this.clearButton.setEnabled(this.rows.some((row) => row.isSelected()));
  }

  private search(): void {
    const text = this.searchBox.getText().trim();
    // Undefined means that there is no search: all rows are shown and the "no result" text stays
    // hidden. An empty array means a search without a match.
    const found = isBlank(text) ? undefined : this.searchFilter?.(text);
    for (const row of this.rows)
      row.setVisible(found?.some((option) => this.areEqual(option, row.option)) ?? true);
    // Relies on the loop above, which has just set the visibility of the rows.
    for (const [heading, rows] of this.groups) heading.hidden = !rows.some((row) => row.isVisible());
    this.noResult.hidden = found?.length !== 0;
    if (found) announceResults(found.length);
  }
}
