import { SearchFiltersPanel } from '@/client/ui/panels/SearchFiltersPanel';
import { type Optional, present } from '@/client/widgets/core/parts';
import type { Filter } from './Filter';

/** A panel made of single filters, in the order in which the form and the summary show them. */
export class FilterListPanel<Query extends object> extends SearchFiltersPanel<Query> {
  private readonly filters: readonly Filter[];

  constructor(query: Query, filters: readonly Optional<Filter>[], isCompact = false) {
    super(query, isCompact);
    this.filters = present(filters);
    this.initFilters();
  }

  protected override createFields(): void {
    for (const filter of this.filters) filter.addTo(this.fieldsForm, () => this.updateClearButton());
  }

  protected override readQuery(): void {
    for (const filter of this.filters) {
      filter.read()?.then(() => {
        this.updateClearButton();
        this.refreshSummary();
      });
    }
  }

  protected override writeQuery(): void {
    for (const filter of this.filters) filter.write();
  }

  protected override clearFields(): void {
    for (const filter of this.filters) filter.clear();
  }

  /** Doesn't stop at the first filter that is set, because `isSet` also throws the error for a wrong value. */
  protected override hasFilters(): boolean {
    return this.filters.filter((filter) => filter.isSet()).length > 0;
  }

  protected override getFilterSummary(): ReadonlyMap<string, string> {
    return new Map(this.filters.flatMap((filter) => filter.describe()).filter(([, text]) => text !== ''));
  }
}
