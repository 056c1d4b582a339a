/*
 * Drives the number fields through their input elements, as a user or a keyboard would, and checks
 * the value, the text, the error mark and the focus that follow. In a field with decimals,
 * `inputOf(field)` is the box of the whole part and index 1 that of the decimals. `getText` joins
 * both boxes with a point, whatever the decimal mark is, while `getValue` turns them into a number
 * or throws. Tests that look at the focus first add the field to the document, because a detached
 * element can't take it. The test of the change handlers needs fake timers.
 */
import { expect, it, vi } from 'vitest';
import { Configuration } from '@/client/utils/store/Configuration';
import {
  InvalidAmountException,
  InvalidNumberException,
  NumberMustBePositiveException,
} from '@/rest/model/errors/exceptions';
import { Decimal } from '@/utils/Decimal';
import { fill, inputOf, prepareFields, shownText } from '../../../../../tests/fixtures/fieldTests';
import { AmountField } from './AmountField';
import { CurrencyAmountField } from './CurrencyAmountField';
import { DecimalField } from './DecimalField';
import { DecimalRangeField } from './DecimalRangeField';
import { IntegerField } from './IntegerField';
import { PhoneNumberField } from './PhoneNumberField';
import { SliderField } from './SliderField';

prepareFields();

/**
 * The two currencies differ in their decimals: with none, `getText` leaves out the point and the
 * second box.
 */
const EURO = { id: '1', name: 'Euro', symbol: '€', decimalDigits: 2 };
const YEN = { id: '2', name: 'Yen', symbol: '¥', decimalDigits: 0 };

// Empty decimals are filled with zeros ("12" gives 12.00), typed ones aren't ("5" gives 0.5). A
// lone "1,000" could mean one or a thousand, so it is refused rather than guessed. The sign of a
// typed "-5" is ignored.
it.each([
  ['', '', undefined],
  ['12', '', '12.00'],
  ['', '5', '0.5'],
  ['007', '05', '7.05'],
  [' 12', '5 ', '12.5'],
  ['12345678', '01', '12345678.01'],
  ['123456789', '', InvalidAmountException],
  ['12a', '', InvalidAmountException],
  ['1e3', '', InvalidAmountException],
  ['1', 'e3', InvalidAmountException],
  ['1,000', '', InvalidAmountException],
  ['0', '00', NumberMustBePositiveException],
  ['-5', '', '5.00'],
])('reads "%s" and "%s" as an amount', (whole, decimals, expected) => {
  const field = new AmountField(EURO);
  fill(inputOf(field), whole);
  fill(inputOf(field, 1), decimals);
  // The table holds either a text or an exception class, and a class is a function.
  if (typeof expected === 'function') expect(() => field.getValue()).toThrow(expected);
  else expect(field.getValue()?.toPlainString()).toBe(expected);
  // Only a text that can't be read marks the boxes. Zero is read without trouble and refused
  // afterwards, so it throws without a mark.
  expect(inputOf(field, 1).matches('.inputTextfield-error')).toBe(expected === InvalidAmountException);
});

// `setValue` pads only a number without a fraction: 5 gets two zeros, 5.5 stays. Of the digits
// beyond the second it cuts just the trailing zeros, so 0.250000 becomes 0.25.
it.each([
  ['5', '5.00'],
  ['5.5', '5.5'],
  ['1E+3', '1000.00'],
  ['-0.250000', '-0.25'],
])('writes %s as %s', (number, text) => {
  const field = new DecimalField(2);
  field.setValue(Decimal.parse(number));
  expect(field.getText()).toBe(text);
});

// A pasted number replaces the 7, except for ".5", which has no whole part and brings only
// decimals. "12.505" and "1.250" could be decimals or a group of thousands, so they stay in the
// first box as they are. The point at their end is the one `getText` adds before the empty
// decimals. In "1.250,500" the second sign settles that the first one groups.
it.each([
  ['.', '12.50', '12.50'],
  ['.', '.5', '7.5'],
  ['.', '1,250.5000', '1250.5000'],
  ['.', '12.505', '12.505.'],
  ['.', '1.250', '1.250.'],
  ['.', '1.250,500', '1250.500'],
  [',', '12.50', '12.50'],
  [',', '1 250', '1250.'],
])('with the decimal mark "%s" shows a pasted "%s" as %s', (separator, data, expected) => {
  const field = new DecimalField(2, { separator, maxLength: 4 });
  // The result must not depend on the box that receives the paste.
  for (const box of [0, 1]) {
    field.setValue(7);
    // A browser changes the value first and then reports the inserted text in `data`, so the test
    // keeps that order.
    inputOf(field, box).value += data;
    inputOf(field, box).dispatchEvent(new InputEvent('input', { data }));
    expect(field.getText()).toBe(expected);
  }
});

// `toThrow` also accepts subclasses of the given class. A comma or point leads to the amount error
// even in an integer field, whereas "12a" has neither and is reported as an invalid number.
it.each([
  ['1,200', () => new IntegerField(), InvalidAmountException],
  ['12a', () => new IntegerField(), InvalidNumberException],
  ['1 250', () => new DecimalField(2), InvalidAmountException],
  ['99999999999', () => new IntegerField(), InvalidNumberException],
])('throws for "%s", and marks the field until it is cleared', (text, create, type) => {
  // The table holds functions, so that each field is created while its test runs and not while the
  // table is built.
  const field = create();
  fill(inputOf(field), text);
  expect(() => field.getValue()).toThrow(type);
  const isMarked = () => inputOf(field).getAttribute('aria-invalid') === 'true';
  expect(isMarked()).toBe(true);
  // Writing any value clears the mark, so a null has to reset both the text and the error.
  field.setValue(null);
  expect([field.getValue(), isMarked()]).toEqual([null, false]);
});

// `setValue(1234)` fills the decimals with "000". `readNumber` takes "1.234" followed by ",000" as
// a group with decimals, 1234.000. In "1,234" followed by ",000" the decimal mark would also have
// to group the whole part, so it returns null.
it('reads a separator that is added to a preset amount as the sign of a group', () => {
  const field = new DecimalField(3, { separator: ',' });
  field.setValue(1234);
  fill(inputOf(field), '1.234');
  expect(field.getValue()?.toPlainString()).toBe('1234.000');
  fill(inputOf(field), '1,234');
  expect(() => field.getValue()).toThrow(InvalidAmountException);
});

// The 5 is typed in front of "20.", which makes the whole text "272,520.". That matches a grouped
// 272520, but the decimals on screen are "520." and not empty, so the reading is rejected.
it('refuses a mark behind the decimals when a digit before it completes a group', () => {
  const field = new DecimalField(2, { separator: ',' });
  fill(inputOf(field), '272');
  inputOf(field, 1).value = '520.';
  inputOf(field, 1).dispatchEvent(new InputEvent('input', { data: '5' }));
  expect(() => field.getValue()).toThrow(InvalidAmountException);
});

// 9007199254740993 is 2^53 + 1, which a JavaScript number can't hold. It survives only if the
// field never converts it to one.
it('returns a stored number that is larger than what can be typed', () => {
  const field = new AmountField(YEN);
  const number = Decimal.parse('9007199254740993');
  field.setValue(number);
  expect(field.getValue()).toEqual(number);
  field.setReadOnly();
  expect(shownText(field)).toBe('9,007,199,254,740,993');
});

it('goes on to the decimals at a separator, but not at a digit that replaces itself', () => {
  const field = new DecimalField(2);
  document.body.append(field.element);
  field.setValue(5);
  // The text is the same before and after, as when a selected digit is typed again. A full box
  // alone must not move the focus.
  fill(inputOf(field), '5');
  expect(document.activeElement).not.toBe(inputOf(field, 1));
  fill(inputOf(field), '5.');
  expect(document.activeElement).toBe(inputOf(field, 1));
  // The third digit stays visible although the field has two decimals, so nothing the user typed
  // disappears silently.
  fill(inputOf(field, 1), '123');
  expect(field.getText()).toBe('5.123');
});

it('goes on to the decimals at a separator that the keyboard reports without writing it', () => {
  const field = new DecimalField(2);
  document.body.append(field.element);
  fill(inputOf(field), '12');
  // The value is still "12" here. Only `data` tells the field that a comma was pressed.
  inputOf(field).dispatchEvent(new InputEvent('input', { data: ',' }));
  expect(document.activeElement).toBe(inputOf(field, 1));
  expect(field.getText()).toBe('12.');
});

// The comma isn't the field's decimal mark, but as the only sign it is read as one, and leaving
// the box moves 23 to the decimals.
it('shows how a corrected number is read once the user leaves it', () => {
  const field = new DecimalField(2);
  fill(inputOf(field), '1,23');
  inputOf(field).dispatchEvent(new Event('blur'));
  expect(field.getText()).toBe('1.23');
});

// After "1.2" the point looks like the decimal mark, and only the comma in "1.234,56" proves that
// it groups. So the field has to revise its reading while the user types. Five digits before the
// sign, as in "12345.678", rule out a group. Without decimals the text stays as typed.
it.each([
  [',', 2, '12,50', '12.50'],
  [',', 2, '12.50', '12.50'],
  [',', 2, '12,505', '12.505'],
  [',', 2, '1.234,56', '1234.56'],
  ['.', 2, '1,234,567.8', '1234567.8'],
  [',', 3, '1.234,567', '1234.567'],
  [',', 2, '12345.678', '12345.678'],
  [',', 0, '1.234.567', '1.234.567'],
])('with the decimal mark "%s" and %i decimals takes a typed "%s" as %s', (separator, digits, keys, text) => {
  const field = new DecimalField(digits, { separator, maxLength: 7 });
  document.body.append(field.element);
  inputOf(field).focus();
  for (const key of keys) {
    // The focus can move to the other box after any key, so the target is looked up for each one.
    const input = document.activeElement as HTMLInputElement;
    fill(input, input.value + key);
  }
  expect(field.getText()).toBe(text);
});

// The key can arrive as a `keydown` or only as a `beforeinput`. Both must be cancelable, or
// `defaultPrevented` would stay false. Without the cancellation, the browser could delete the 2 of
// "12" after the focus has moved.
it.each([
  new KeyboardEvent('keydown', { key: 'Backspace', cancelable: true }),
  new InputEvent('beforeinput', { inputType: 'deleteContentBackward', cancelable: true }),
])('goes back to the whole part when the empty decimals are deleted, and deletes nothing there', (event) => {
  const field = new DecimalField(2);
  document.body.append(field.element);
  fill(inputOf(field), '12.');
  inputOf(field, 1).dispatchEvent(event);
  expect([document.activeElement, event.defaultPrevented]).toEqual([inputOf(field), true]);
  expect(field.getText()).toBe('12.');
});

// Eight digits fill the box. A ninth is dropped in any script, here also as an Arabic one, but
// with one digit selected it replaces that digit and the length stays at eight.
it('drops surplus digits of the whole part while they are typed, but not a decimal mark', () => {
  const field = new AmountField(EURO);
  document.body.append(field.element);
  const input = inputOf(field);
  const isDropped = (data: string) => {
    const event = new InputEvent('beforeinput', { data, cancelable: true });
    input.dispatchEvent(event);
    return event.defaultPrevented;
  };
  fill(input, '12345678');
  input.setSelectionRange(3, 3);
  expect(['9', '٩', ','].map(isDropped)).toEqual([true, true, false]);
  input.setSelectionRange(3, 4);
  expect(isDropped('9')).toBe(false);
});

// Leaving the field must not strip the minus of -5.25, since it came from `setValue`. The decimals
// typed later keep that sign.
it('keeps the sign of a stored number and removes a typed one', () => {
  const field = new DecimalField(2);
  const leave = () => inputOf(field).dispatchEvent(new Event('blur'));
  field.setValue(Decimal.parse('-5.25'));
  leave();
  fill(inputOf(field, 1), '75');
  expect(field.getValue()?.toPlainString()).toBe('-5.75');
  fill(inputOf(field), '-51');
  leave();
  expect(field.getText()).toBe('51.75');
});

it('fires an instant change for each key and a change after a pause, also after a new currency was set', () => {
  const field = new AmountField(YEN);
  const [onChange, onInstantChange] = [vi.fn(), vi.fn()];
  field.addChangeHandler(onChange);
  field.addInstantChangeHandler(onInstantChange);
  fill(inputOf(field), '7');
  // Lets the first pause end, which accounts for one call of each handler.
  vi.runAllTimers();
  field.setReadOnly('Fixed');
  field.setCurrency(EURO);
  // Setting the currency empties the field and ends the read-only state, without a change event.
  expect([field.getValue(), shownText(field)]).toEqual([null, '€ .']);
  fill(inputOf(field), '7');
  fill(inputOf(field, 1), '5');
  // The pause is 250 ms and starts again with each key, so at 249 ms the two keys have caused two
  // instant changes but no further change.
  vi.advanceTimersByTime(249);
  expect([onChange.mock.calls.length, onInstantChange.mock.calls.length]).toEqual([1, 3]);
  vi.advanceTimersByTime(1);
  expect(onChange).toHaveBeenCalledTimes(2);
});

it('shows all its decimals when read-only', () => {
  const field = new DecimalField(4);
  field.setRequired(true);
  field.setValue(Decimal.parse('1234.5678'));
  field.setReadOnly();
  expect(shownText(field)).toBe('1,234.5678');
});

// No country in the list has the code 598, so the number keeps it and the field's own country
// stays selected. The zero after the dialing code is kept as well.
it.each([
  ['+49 0170 1234567890', '0170 1234567890', '+49 0170 1234567890'],
  ['+39 06 555', '06 555', '+39 06 555'],
  ['+598 555', '+598 555', '+598 555'],
  ['', '', ''],
])('keeps the phone number "%s" whole', (stored, typed, sent) => {
  const field = new PhoneNumberField('DE', 'mobile');
  // This clears the field and selects the default country, so it must come before the number is
  // set.
  field.enableTextValue();
  field.setText(stored);
  expect([inputOf(field).value, field.getText()]).toEqual([typed, sent]);
});

// Both GG and GB match +44. The field's own country wins if it matches, otherwise GB does, as one
// of the listed large countries.
it('shows a number whose dialing code several countries share as one of the largest', () => {
  const country = (code: string, dialingCode: string) => ({ code, name: code, dialingCode });
  Configuration.storeCountries([country('GG', '44'), country('GB', '44'), country('NL', '31')]);
  const shownFor = (own: string) => {
    const field = new PhoneNumberField(own, 'mobile');
    field.setText('+44 20 555');
    return field.element.querySelector('.flag')?.className;
  };
  expect([shownFor('NL'), shownFor('GG')]).toEqual(['flag flag:gb', 'flag flag:gg']);
});

// A leading 00 counts as a plus. "39..." without either is a national number and gets +49.
// Invisible direction marks are removed, and Arabic digits become Latin ones.
it.each([
  ['0170 1234567890', '+49 0170 1234567890'],
  ['0039 06 5551234567', '+39 06 5551234567'],
  ['\u202a+39 06 555\u202c', '+39 06 555'],
  ['39065551234567', '+49 39065551234567'],
  ['٠١٧٠', '+49 0170'],
])('sends the typed phone number "%s" as %s', (typed, sent) => {
  const field = new PhoneNumberField('DE', 'mobile');
  field.enableTextValue();
  fill(inputOf(field), typed);
  inputOf(field).dispatchEvent(new Event('blur'));
  expect(field.getText()).toBe(sent);
});

it('returns an amount with its currency, and null selects the first currency again', () => {
  const field = new CurrencyAmountField([EURO, YEN]);
  field.setPropertyNames(['price']);
  // The id is enough to select the currency; `getValue` returns it complete.
  field.setValue({ amount: Decimal.of(300), currency: { id: YEN.id } });
  expect(field.getValue()).toEqual({ amount: Decimal.of(300), currency: YEN });
  field.setValue(null);
  expect(field.getValue()).toBeNull();
  // Euro is selected again, so there are decimals to fill. Zero isn't positive, and the error
  // names the property.
  fill(inputOf(field, 1), '00');
  expect(() => field.getValue()).toThrow(expect.objectContaining({ property: 'price' }));
});

it('leaves out the empty bound of a range', () => {
  const field = new DecimalRangeField(2);
  field.setValue({ max: 0 });
  // `toStrictEqual` also fails for a `min` that is present but undefined. A bound of 0 isn't
  // empty.
  expect(field.getValue()).toStrictEqual({ max: '0.00' });
  field.setValue(null);
  expect(field.getValue()).toBeNull();
});

it('reads a number with a thousands separator back from the slider', () => {
  const slider = new SliderField({ start: 1000, minimum: 1, maximum: 2000, step: 1, suffix: '%' });
  // The number comes from the slider itself, so the comma and the suffix of the text can't disturb
  // it.
  expect([slider.getText(), slider.getNumber().toNumber()]).toEqual(['1,000%', 1000]);
});
