/*
 * Exercises the choice fields through simulated taps on their elements, then compares values,
 * visible text and the number of change events. Each test builds its own fields after a new shell
 * has been opened.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { openShell } from '@/client/ui/testing/openShell';
import type { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';
import { optionResolver } from '@/client/widgets/fields/selection/OptionResolver';
import type { NotificationTypeEnum } from '@/rest/model/enums';
import { Html } from '@/utils/Html';
import { BooleanField } from './BooleanField';
import { CheckBoxGroupField } from './CheckBoxGroupField';
import { NotificationTypeField } from './NotificationTypeField';
import { RadioButtonGroupField } from './RadioButtonGroupField';

beforeEach(() => void openShell());

/**
 * Does nothing if no element matches at that index, so a wrong selector shows up only in the later
 * expectations.
 */
const tap = (widget: AbstractWidget, selector: string, index = 0) =>
  widget.element.querySelectorAll<HTMLElement>(selector)[index]?.click();

// Both groups are in the document, where radio buttons that share a name exclude each other.
// Unless each group made its name unique, the tap in the second would untick the first one's
// choice. Its handler counts two taps, as the third lands in the other group.
it('keeps two radio groups with the same name apart, and fires one change event for each tap', () => {
  const create = () => new RadioButtonGroupField('kind', { options: ['a', '<b>b</b>'] });
  const [one, other] = [create(), create()];
  document.body.append(one.element, other.element);
  const onChange = vi.fn();
  one.addChangeHandler(onChange);
  tap(one, 'input');
  tap(one, '.customRadioLabel', 1);
  tap(other, 'input');
  expect([one.getValue(), other.getValue()]).toEqual(['<b>b</b>', 'a']);
  expect(onChange).toHaveBeenCalledTimes(2);
  one.setReadOnly(true);
  expect(one.element.querySelector('.inputTextfield-readOnly')?.textContent).toBe('<b>b</b>');
});

// The second row expects a change event although `selectDefault` receives false, because falling
// back to the first option always fires.
it.each([
  { preset: 'b', selectsFirst: true, value: 'b', changes: 0 },
  { preset: '', selectsFirst: true, value: 'a', changes: 1 },
  { preset: '', selectsFirst: false, value: null, changes: 0 },
])('selects the default of a radio group: %j', ({ preset, selectsFirst, value, changes }) => {
  const resolver = optionResolver<string>(String, { isSelected: (option) => option === preset });
  const field = new RadioButtonGroupField('kind', { resolver, options: ['a', 'b'] });
  const onChange = vi.fn();
  field.addChangeHandler(onChange);
  field.setSelectFirstByDefault(selectsFirst);
  field.selectDefault(false);
  expect([field.getValue(), onChange.mock.calls.length]).toEqual([value, changes]);
});

// The tap ticks c, and `setValue` then adds a without unticking c. The result is a before c, since
// values follow the order of the options, and it can still be read once the boxes are replaced by
// text.
it('adds a value to what is ticked in a group that had no options at first', () => {
  const field = new CheckBoxGroupField<string>({ options: [] });
  expect(field.element.textContent).toContain('noAvailableOptions');
  field.setOptions(['a', 'b', 'c']);
  tap(field, '.customCheckLabel', 2);
  field.setValue(['a']);
  field.setReadOnly();
  expect([field.getValue(), field.element.textContent]).toEqual([['a', 'c'], '*a, c']);
});

// The link leaves the value false and the label turns it true. The last tap reaches a disabled
// box, so the value stays true.
it('ticks a box by a tap on its label, but not by a tap on a link in the label, nor while it is read-only', () => {
  const field = new BooleanField({ label: Html.trust('I accept <a>the terms</a>') });
  const values = ['a', 'label'].map((selector) => {
    tap(field, selector);
    return field.getValue();
  });
  field.setReadOnly(true);
  tap(field, 'label');
  expect([...values, field.getValue()]).toEqual([false, true, true]);
});

// Expanding runs the callback that collapses the other section. Collapsing runs no callback, so
// the two can refer to each other without looping.
it('unfolds one section at a time, whatever the value of its switch', () => {
  const [one, other] = [new BooleanField({ section: true }), new BooleanField({ section: true })];
  const [row, otherRow] = [element('div'), element('div')];
  one.setSectionContent([row], () => other.collapseSection());
  other.setSectionContent([otherRow], () => one.collapseSection());
  tap(one, '.select');
  expect([row.hidden, otherRow.hidden]).toEqual([false, true]);
  tap(other, '.select');
  expect([row.hidden, otherRow.hidden, other.getValue()]).toEqual([true, false, false]);
});

// With no e-mail setting, the icons are internal, SMS and app, at 0, 1 and 2. The first tap on SMS
// is ignored as internal is off, so four taps give three events: all on, SMS off, all off. The
// value keeps the type name it was given, while the text uses the current one.
it('switches the channels of a notification only while the internal one is on', () => {
  const type = 'boughtVouchersExpired' as NotificationTypeEnum;
  const field = new NotificationTypeField({ type, sms: false, app: false });
  const told: unknown[] = [];
  field.addChangeHandler(() => told.push(field.getValue()));
  for (const index of [1, 0, 1, 0]) tap(field, '.fontIcon', index);
  expect(field.element.textContent).toContain('NOTIFICATION_SETTINGS.type.VOUCHER_EXPIRED');
  expect(told).toStrictEqual([
    { type, internal: true, sms: true, app: true },
    { type, internal: true, sms: false, app: true },
    { type, internal: false, sms: false, app: false },
  ]);
});

// A field that offers entities has no channels, hence the null value. The empty list shows that a
// single entity isn't selected automatically.
it('lets the user select the only entity that a notification can be about', () => {
  const field = new NotificationTypeField({}, { options: [{ id: '1', name: 'Shops' }], selectedKeys: [] });
  expect([field.getValue(), field.getSelectedEntities()]).toEqual([null, []]);
  expect(field.element.querySelector('.selectionfield')).not.toBeNull();
});
