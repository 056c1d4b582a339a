import { Icon } from '@/client/model/Icon';
import { shell } from '@/client/utils/shell';
import { ActionButton } from '@/client/widgets/buttons/ActionButton';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import { AbstractWidget, type Content, elementOf } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';
import { onlyOpens } from '@/client/widgets/core/opens';
import { createBlock } from '@/client/widgets/core/parts';
import { afterLookUps, hasOpenLookUps } from '@/client/widgets/fields/autocomplete/afterLookUps';
import { FormPanel } from '@/client/widgets/forms/FormPanel';

/**
 * Base of the filters above a list: a button that opens them, a summary of those that are set, and their fields. The
 * page and the panel share the query object.
 */
export abstract class SearchFiltersPanel<Query extends object> extends AbstractWidget {
  /** Whether the filters that are set are listed while the fields are closed. */
  showsSummary = true;
  protected readonly header = element('div', 'filterBar');
  protected readonly fieldsForm = new FormPanel();
  /** The rows of the last summary by the labels of their filters; null for a filter whose value is blank. */
  protected readonly summaryRows = new Map<string, HTMLElement | null>();
  private readonly filterButton = new ActionButton({ icon: Icon.ACTION_MENU, key: 'UI.advancedSearch' });
  private readonly summary = new FormPanel();
  private readonly filterArea = element('div', 'filterFields');
  private readonly buttonContainer: HTMLElement | null;
  private readonly clearButton = new ActionButton({
    key: 'UI.clearSelection',
    isSecondary: true,
    onTap: () => this.clearFilters(),
  });
  private searchCommand: (() => void) | null = null;
  private hasFields = false;
  private isOpen = false;

  /** @param isCompact the filter button is part of the summary */
  constructor(
    protected readonly query: Query,
    isCompact = false,
  ) {
    super();
    this.fieldsForm.addFormStyle('smallSpace');
    const buttons = new ActionPanel({ key: 'UI.search', onTap: () => this.applyFilters() }, this.clearButton);
    buttons.addFormStyle('noSpace');
    this.clearButton.setEnabled(false);
    this.filterArea.append(this.fieldsForm.element, buttons.element);
    this.filterArea.hidden = true;
    // A typed name is no value until it is looked up, and its field reports no change.
    this.filterArea.addEventListener('input', () => {
      if (hasOpenLookUps()) this.clearButton.setEnabled(true);
    });

    this.buttonContainer = isCompact ? element('div', 'filterButtonContainer') : null;
    this.summary.addFormStyle('search', 'sameLine');
    if (this.buttonContainer) {
      this.summary.add(this.buttonContainer);
      this.summary.addFormStyle('mediumSpace', 'fullBorder');
      this.summary.addStyleName('noBottomSpace', 'firstFieldNoSpace', 'lastFieldSmallSpace');
    } else {
      this.summary.addFormStyle('smallFullSpace', 'bordered');
    }
    this.summary.setVisible(false);
    this.filterButton.addStyleName('filterButton');
    this.placeFilterButton();

    this.initWidget(createBlock('', this.header, this.summary, this.filterArea));
  }

  /** Adds the fields to `fieldsForm`. */
  protected abstract createFields(): void;
  protected abstract clearFields(): void;
  /** The filters that are set: the label of each, and its formatted value. */
  protected abstract getFilterSummary(): ReadonlyMap<string, string> | null;
  protected abstract hasFilters(): boolean;
  protected abstract readQuery(): void;
  protected abstract writeQuery(): void;

  /**
   * Fills the fields from the query. The first call also creates the fields: the constructor of this class can't, since
   * the properties of the subclass aren't set yet when it runs.
   */
  initFilters(): void {
    if (!this.hasFields) this.createFields();
    this.hasFields = true;
    this.readQuery();
    this.updateClearButton();
    this.refreshSummary();
  }

  /** Fields call this whenever they change. */
  protected updateClearButton(): void {
    this.clearButton.setEnabled(this.hasFilters() || hasOpenLookUps());
  }

  addBesideButton(content: Content): void {
    this.header.append(elementOf(content));
  }

  setSearchCommand(command: () => void): void {
    this.searchCommand = command;
  }

  setFilterButtonHandler(handler: () => void): void {
    this.filterButton.setClickHandler(onlyOpens(handler));
  }

  setFiltersVisible(visible: boolean): void {
    this.isOpen = visible;
    this.filterButton.setIcon(visible ? Icon.CIRCLE_CROSS : Icon.ACTION_MENU);
    this.placeFilterButton();
    this.filterArea.hidden = !visible;
    this.showSummary();
  }

  refreshSummary(): void {
    this.summary.clearInfoBox();
    this.summaryRows.clear();
    if (this.showsSummary) {
      for (const [label, text] of this.getFilterSummary() ?? []) {
        this.summaryRows.set(label, this.summary.addTextRow(label, text));
      }
    }
    this.showSummary();
  }

  /** Clears the fields and the query. The list changes only when the user taps "Search". */
  clearFilters(): void {
    shell().notices.hideNotice();
    this.clearFields();
    this.clearButton.setEnabled(false);
    this.writeQuery();
  }

  applyFilters(): void {
    shell().notices.hideNotice();
    void afterLookUps(() => {
      this.writeQuery();
      this.refreshSummary();
      this.searchCommand?.();
    });
  }

  private showSummary(): void {
    this.summary.setVisible(
      !this.isOpen && (this.buttonContainer !== null || this.summary.getInfoBoxSize() > 0),
    );
  }

  private placeFilterButton(): void {
    const { filterButton, buttonContainer, isOpen } = this;
    const isContained = buttonContainer !== null && !isOpen;
    const place = isContained ? buttonContainer : this.header;
    // The filter button comes before the buttons that pages add. Move it only if needed: moving it removes its focus.
    if (filterButton.element.parentElement !== place) place.prepend(filterButton.element);
    filterButton.element.setAttribute('aria-expanded', String(isOpen));
    const { classList } = filterButton.element;
    classList.toggle('filterButton-cross', isOpen);
    classList.toggle('filterButton-contained', isContained);
    classList.toggle('filterButton-bordered', !isContained && (!isOpen || buttonContainer !== null));
  }
}
