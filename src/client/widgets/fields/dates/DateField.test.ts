/*
 * Checks how the fields for dates, periods and intervals turn input into values and show values as
 * text. The tests fill the inputs as a user would, or call `setValue`, and then compare the shown
 * text with `getValue`. The keyboard test also relies on a mocked host and on fake timers, which
 * must be in place before it runs.
 */
import { expect, it, vi } from 'vitest';
import { element } from '@/client/widgets/core/element';
import { host } from '@/host/HostLibrary';
import { InvalidPeriodException } from '@/rest/model/errors/exceptions';
import { DateTime } from '@/rest/model/json/DateTime';
import { fill, inputOf, prepareFields, shownText } from '../../../../../tests/fixtures/fieldTests';
import { DateField } from './DateField';
import { DatePeriodField } from './DatePeriodField';
import { PreselectedPeriodField } from './PreselectedPeriodField';
import { TimeIntervalField } from './TimeIntervalField';

prepareFields();

it('takes the day as it is written, whatever its zone', () => {
  const field = new DateField();
  field.setPlaceholder('Birthday');
  // In UTC this moment is already 10:30 on 1 April, so converting the zone could show a different
  // day.
  field.setValue(DateTime.parse('2024-03-31T23:30:00.000-11:00'));
  expect([shownText(field), `${field.getValue()}`]).toEqual(['31/03/2024', '2024-03-31T00:00:00.000']);
  // Emptying the input must remove the date, so that the placeholder appears again and the value
  // is null.
  fill(inputOf(field), '');
  expect([shownText(field), field.getValue()]).toEqual(['Birthday', null]);
});

it('closes an open keyboard with the first tap, and opens no picker', () => {
  const keyboard = Object.assign(element('div'), { id: 'keyboard' });
  // The faked height makes the keyboard element count as open.
  vi.spyOn(keyboard, 'offsetHeight', 'get').mockReturnValue(300);
  const field = new DateField();
  document.body.append(keyboard, field.element);
  // Hiding the keyboard takes the focus from the input while the focus is still being handled, so
  // the field has to cope with a blur in between.
  vi.mocked(host.hideKeyBoard).mockImplementation(() => inputOf(field).dispatchEvent(new Event('blur')));
  inputOf(field).focus();
  expect(host.hideKeyBoard).toHaveBeenCalled();
  // The disabled input can't open a picker. It must be usable again after 100 ms, or the second
  // tap would fail too.
  expect(inputOf(field).disabled).toBe(true);
  vi.advanceTimersByTime(100);
  expect(inputOf(field).disabled).toBe(false);
});

it('ends a period at the end of its last day, and refuses one that ends before it begins', () => {
  const field = new DatePeriodField();
  field.checksPeriod = true;
  // The input with index 1 holds the end, and the one with index 0 the beginning.
  fill(inputOf(field, 1), '2024-03-31');
  expect(field.getValue()).toEqual({ begin: null, end: '2024-03-31T23:59:59.000' });
  // Beginning and end on the same day are valid: the period lasts from 00:00:00 to 23:59:59.
  fill(inputOf(field), '2024-03-31');
  expect(field.getValue()?.begin).toBe('2024-03-31T00:00:00.000');
  // Now the period would begin one second after its end.
  fill(inputOf(field), '2024-04-01');
  expect(() => field.getValue()).toThrow(InvalidPeriodException);
});

it('shows the two date fields only while no offered period has the same dates', () => {
  const field = new PreselectedPeriodField();
  const march = { begin: '2024-03-01T00:00:00.000', end: '2024-03-31T23:59:59.000' };
  const own = { begin: '2024-02-02T00:00:00.000', end: null };
  // The option without dates stands for a period of the user's own, and the default option is
  // selected at once.
  field.setOptions([{ name: 'Custom' }, { name: 'March', defaultOption: true, ...march }]);
  expect([shownText(field), field.getValue()]).toEqual(['March', march]);
  field.setValue(own);
  expect([shownText(field), field.getValue()]).toEqual(['Custom 02/02/2024 To', own]);
  // The beginning has no time here, yet it is the same date, so the option must be recognised
  // although the texts differ.
  field.setValue({ ...march, begin: '2024-03-01' });
  expect(shownText(field)).toBe('March');
  field.setValue(null);
  expect(field.getValue()).toBeNull();
  // After the reset, a beginning alone is enough for a period, and its end stays null.
  fill(inputOf(field), '2024-02-02');
  expect(field.getValue()).toEqual(own);
});

it('returns an interval only if both the amount and the unit are set', () => {
  const field = new TimeIntervalField();
  expect(field.getValue()).toBeNull();
  fill(inputOf(field), '3');
  // Only the amount was entered, so the unit `days` was already selected.
  expect(field.getValue()).toEqual({ amount: 3, field: 'days' });
  // A value without a unit also removes the selected one, so the amount of 3 no longer makes an
  // interval.
  field.setValue({ amount: 3 });
  expect(field.getValue()).toBeNull();
});
