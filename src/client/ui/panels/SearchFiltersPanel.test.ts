/*
 * Drives a small concrete subclass of `SearchFiltersPanel` through opening, searching and
 * clearing, once in each layout. `look` reduces the DOM to a few words, so that a state is
 * compared as one string. The test and the panel hold the same query object, which is how the test
 * sees what the panel has written.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { shell } from '@/client/utils/shell';
import { element } from '@/client/widgets/core/element';
import { readBundle } from '../../../../scripts/keys.mjs';
import { openShell } from '../testing/openShell';
import { SearchFiltersPanel } from './SearchFiltersPanel';

class NamePanel extends SearchFiltersPanel<{ name?: string }> {
  readonly field = element('input');

  constructor(query: { name?: string }, isCompact: boolean) {
    super(query, isCompact);
    this.initFilters();
  }

  protected override createFields = () => this.fieldsForm.add(this.field);
  protected override getFilterSummary = () => new Map([['Name', this.query.name ?? '']]);
  protected override hasFilters = () => this.field.value !== '';
  protected override clearFields(): void {
    this.field.value = '';
  }
  protected override readQuery(): void {
    this.field.value = this.query.name ?? '';
  }
  protected override writeQuery(): void {
    this.query.name = this.field.value;
  }
}

beforeEach(() => {
  Object.assign(globalThis, { keys: readBundle().texts, log: vi.fn() });
  openShell();
});

/** The visible parts of the panel: the summary, the fields, and the place of the filter button. */
function look({ element: panel }: NamePanel): string {
  // `closest` starts at the element itself, so one hidden ancestor is enough to count as unseen. A
  // missing element gives undefined, not null, and counts as unseen too.
  const isSeen = (selector: string) => panel.querySelector(selector)?.closest('[hidden]') === null;
  const button = panel.querySelector('.filterButton')?.className.match(/(?<=filterButton-)\w+/g);
  return [isSeen('.form-search') && 'summary', isSeen('input') && 'fields', ...(button ?? [])]
    .filter(Boolean)
    .join(' ');
}

test.each([
  [false, 'bordered', 'fields cross', 'summary bordered'],
  [true, 'summary contained', 'fields cross bordered', 'summary contained'],
])('compact %s: filters open, search, and close again', (isCompact, atStart, opened, closed) => {
  const query = {};
  const panel = new NamePanel(query, isCompact);
  expect(look(panel)).toBe(atStart);
  panel.setFiltersVisible(true);
  // The second call must change nothing: the styles are set, not flipped, and the button stays
  // where it is.
  panel.setFiltersVisible(true);
  expect(look(panel)).toBe(opened);

  shell().notices.showError('old');
  panel.field.value = 'Ann';
  const search = vi.fn(() => panel.setFiltersVisible(false));
  panel.setSearchCommand(search);
  panel.element.querySelector<HTMLElement>('#search')?.click();
  expect(search).toHaveBeenCalledOnce();
  expect(query).toEqual({ name: 'Ann' });
  expect(shell().notices.isNoticeVisible()).toBe(false);
  expect(look(panel)).toBe(closed);

  panel.clearFilters();
  expect(query).toEqual({ name: '' });
  // Clearing empties the name in the query but doesn't rebuild the summary, so the row of the last
  // search is still there.
  expect(panel.element.querySelector('.infoBox')?.textContent).toBe('NameAnn');
});
