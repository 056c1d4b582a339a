/*
 * Tests the selection fields through the page, as a user would work with them: open the popup, tap
 * rows, type a search, then confirm or close. Small helpers find the elements by class, title or
 * id and do nothing if there is no match, so a wrong name shows up only in the expectations. Most
 * tests share one resolver, which reads category and parent out of the option's own text. Each
 * test starts with a fresh shell and fake timers.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { openShell } from '@/client/ui/testing/openShell';
import { HierarchyHelper } from '@/client/utils/entities/HierarchyHelper';
import { Configuration } from '@/client/utils/store/Configuration';
import type { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import type { Entity } from '@/rest/model/common/Entity';
import { CountryDialingSelectionField } from './CountryDialingSelectionField';
import { HierarchyResolver } from './HierarchyResolver';
import { MultiSelectionField } from './MultiSelectionField';
import { MultiTextSelectionField } from './MultiTextSelectionField';
import { optionResolver } from './OptionResolver';
import { SingleSelectionField } from './SingleSelectionField';

beforeEach(() => {
  // Lets `type` move the clock forward instead of waiting for handlers that run with a delay.
  vi.useFakeTimers();
  openShell();
});

afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

type Option = string | null;

/** "fruit/apple" is a child of "fruit", and "x:a" belongs to the category "x". */
const resolver = optionResolver<Option>((option) => option?.replace(/.*:/, '') ?? 'all', {
  // Gives "x" for "x:a" and null for "b", which the list then treats as uncategorized.
  getGroup: (option) => /(.*):/.exec(option ?? '')?.[1] ?? null,
  // Gives "p" for "p/a" and null for "p".
  getParent: (option) => /(.*)\//.exec(option ?? '')?.[1] ?? null,
  isEnabled: (option) => option !== 'off',
});

/**
 * The texts of headings and rows alike, in the order of the page, without those that are hidden.
 */
const shown = () =>
  [...document.querySelectorAll('.optionsItems > :not([hidden])')].map((row) => row.textContent);
const open = (field: AbstractWidget) => field.element.querySelector<HTMLElement>('.selectionfield')?.click();
const press = (id: string) => document.getElementById(id)?.click();
const valueText = (field: AbstractWidget) => field.element.querySelector('.selectionfieldLabel')?.textContent;

/**
 * Rows carry their text as the title of their content. A tap on a disabled row has no effect,
 * since it listens to no clicks.
 */
function tap(...texts: string[]): void {
  for (const text of texts) document.querySelector<HTMLElement>(`.optionLabel[title="${text}"]`)?.click();
}

function type(input: HTMLInputElement | null, text: string, event = 'input'): void {
  if (input) input.value = text;
  input?.dispatchEvent(new Event(event, { bubbles: true }));
  vi.advanceTimersByTime(50);
}

// In the first list, the category "uncategorized" coincides with the default one, so there is a
// single category and no heading. In the second, "d" moves up to "a" because both belong to "x".
it.each<[Option[], string[]]>([
  [
    ['a', null, 'uncategorized:b'],
    ['a', 'all', 'b'],
  ],
  [
    [null, 'x:a', 'b', 'y:c', 'x:d'],
    ['all', '???UI.uncategorized???', 'b', 'x', 'a', 'd', 'y', 'c'],
  ],
])('lists %j by category', (options, rows) => {
  open(new SingleSelectionField({ resolver, options }));
  expect(shown()).toEqual(rows);
});

it('changes a single selection only when the user confirms', () => {
  const field = new SingleSelectionField({ resolver, options: ['x:a', 'b', 'off'], isClearable: true });
  const onChange = vi.fn();
  field.addChangeHandler(onChange);
  field.setValue('x:a');
  open(field);
  tap('b');
  press('close');
  // Closing drops the tick on "b", and `setValue` runs no change handler, hence 0 calls.
  expect([field.getValue(), valueText(field), onChange.mock.calls.length]).toEqual(['x:a', 'x - a', 0]);
  open(field);
  tap('off');
  press('confirm');
  expect(field.getValue()).toBe('x:a');
  open(field);
  // The second tap must not clear the row, as it would with a check box.
  tap('b', 'b');
  press('confirm');
  expect(field.getValue()).toBe('b');
  open(field);
  press('clearSelection');
  press('confirm');
  // Each of the three confirmations ran the handler, even the first, which left "x:a" selected.
  expect([field.getValue(), onChange.mock.calls.length]).toEqual([null, 3]);
});

// In a multiple selection, ticking "p/a" would tick "p" as well, because all children of "p" are
// ticked then. As "p" comes first in the list, it would become the value here.
it('never selects the parent of an only child', () => {
  const field = new SingleSelectionField({ resolver, options: ['p', 'p/a'] });
  field.setValue('p/a');
  expect(field.getValue()).toBe('p/a');
});

it('keeps a value that new options contain, and selects a single option without a way to change it', () => {
  const field = new SingleSelectionField({ resolver, options: ['a', 'b'] });
  const onChange = vi.fn();
  field.addChangeHandler(onChange);
  field.setValue('b');
  const after = (options: Option[]) => {
    field.setOptions(options);
    return [field.getValue(), field.element.classList.contains('readOnly'), valueText(field)];
  };
  expect(after(['b', 'c'])).toEqual(['b', false, 'b']);
  // The only option is selected by itself and the field turns read-only, so the label that
  // `valueText` looks for is gone.
  expect(after(['d'])).toEqual(['d', true, undefined]);
  // "d" isn't among the new options, so the value is dropped.
  expect(after(['a', 'c'])).toEqual([null, false, '???UI.noOptionSelected???']);
  expect(after([])).toEqual([null, false, '???UI.noAvailableOptions???']);
  open(field);
  expect(field.getOptionList().isVisible()).toBe(false);
  expect(onChange).not.toHaveBeenCalled();
});

// Tapping "p" ticks its children too. Clearing "p/a" after that also clears "p" and leaves "p/b".
// Ticking both children one by one ticks "p" with the second. A tap on "all", the null option,
// clears everything.
it.each([
  [['p'], ['p', 'p/a', 'p/b']],
  [['p', 'p/a'], ['p/b']],
  [
    ['p/b', 'p/a'],
    ['p', 'p/a', 'p/b'],
  ],
  [['p', 'q', 'all'], []],
])('turns taps on %j into the selection %j', (taps, values) => {
  const field = new MultiSelectionField({ resolver, options: [null, 'p', 'p/a', 'p/b', 'q'] });
  // Starts with the null option ticked, so the first tap also has to clear that one.
  field.setValue([null]);
  open(field);
  tap(...taps);
  press('confirm');
  expect(field.getValue()).toEqual(values);
});

it('finds a country by its name or its dialing code', () => {
  vi.spyOn(Configuration, 'getCountries').mockReturnValue([
    { code: 'DE', name: 'Germany', dialingCode: '49' },
    { code: 'NL', name: 'Netherlands', dialingCode: '31' },
  ]);
  const field = new CountryDialingSelectionField('NL');
  field.selectDefault();
  expect(valueText(field)).toBe('+31');
  open(field);
  const found = ['gER', '+3', 'x', ' '].map((text) => {
    type(document.querySelector('.optionsSearch input'), text);
    return shown().join();
  });
  // Upper and lower case don't matter, "+3" matches the start of +31 but not +49, "x" finds
  // nothing, and a blank text brings back all rows.
  expect(found).toEqual(['Germany (+49)', 'Netherlands (+31)', '', 'Germany (+49),Netherlands (+31)']);
});

it('collects trimmed texts, each once, up to the maximum', () => {
  const field = new MultiTextSelectionField('To');
  field.setMaxItems(2);
  const input = field.element.querySelector('input');
  // Of the five texts, the blank one and the second "a" are ignored. "b" reaches the maximum of 2,
  // which hides the input, so "c" isn't added. Removing "a" makes room and shows the input again.
  for (const text of [' a ', '  ', 'a', 'b', 'c']) type(input, text, 'change');
  expect([field.getValue(), input?.parentElement?.hidden]).toEqual([['a', 'b'], true]);
  field.element.querySelector<HTMLElement>('.itemValueImage')?.click();
  expect([field.getValue(), input?.parentElement?.hidden]).toEqual([['b'], false]);
});

// "Fees" shares the id "2" with the heading "Savings". The result must contain neither that
// heading nor "Main", whose other child "Payments" isn't ticked.
it('tells a heading from an option that has the same id', () => {
  const [main, savings] = [
    { id: '1', name: 'Main' },
    { id: '2', name: 'Savings' },
  ];
  const options = HierarchyHelper.groupByAccountType([
    { id: '1', name: 'Payments', accountType: main },
    { id: '2', name: 'Fees', accountType: main },
    { id: '3', name: 'Interest', accountType: savings },
  ]);
  const field = new MultiSelectionField({ options, resolver: new HierarchyResolver<Entity>() });
  open(field);
  tap('Fees');
  press('confirm');
  expect(field.getValue()?.map(({ entity }) => entity.name)).toEqual(['Fees']);
});
