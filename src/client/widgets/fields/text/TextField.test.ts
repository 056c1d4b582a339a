/*
 * Drives the text fields through their real input elements and checks what they show, what they
 * return and which handlers run. Most tests set the input's value and fire the DOM events
 * themselves, because a value set by a script fires none. Fake timers stand in for the delays of
 * instant changes and of the caret's correction.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { DeviceHelper } from '@/client/utils/device/DeviceHelper';
import { host } from '@/host/HostLibrary';
import { MaskedField } from './MaskedField';
import { PlainTextField } from './PlainTextField';
import { TextField } from './TextField';
import { UrlField } from './UrlField';

beforeEach(() => {
  Object.assign(host, { keys: {} });
  vi.useFakeTimers();
});

afterEach(() => {
  vi.useRealTimers();
});

const inputOf = (field: TextField) => field.element.querySelector('input') as HTMLInputElement;

/** Sets the text and the caret, and fires an input event, as a keyboard does. */
function edit(field: TextField, text: string, caret = text.length): void {
  const input = inputOf(field);
  input.value = text;
  // Must follow the new value, because setting that moves the caret to the end.
  input.setSelectionRange(caret, caret);
  input.dispatchEvent(new Event('input', { bubbles: true }));
}

it('fires one instant change for typed text, and none for text that was set', () => {
  const field = new TextField();
  const [onInstantChange, onChange] = [vi.fn(), vi.fn()];
  field.addInstantChangeHandler(onInstantChange);
  field.addChangeHandler(onChange);
  field.setText('set');
  vi.runAllTimers();
  expect(onInstantChange).not.toHaveBeenCalled();
  // Each edit restarts the delay before it has passed, so only the last one leads to an event.
  for (const text of ['a', 'ab', 'abc']) edit(field, text);
  vi.runAllTimers();
  expect(onInstantChange).toHaveBeenCalledTimes(1);
  expect(onChange).not.toHaveBeenCalled();
  inputOf(field).dispatchEvent(new Event('change', { bubbles: true }));
  expect(onChange).toHaveBeenCalledTimes(1);
});

it('formats typed text by its mask, and refuses all other characters', () => {
  const field = new MaskedField('##-##');
  // The steps share one field, so their order matters. "12" typed after "1" gains the dash, but
  // "12" left after deleting the dash from "12-" stays as it is, or the dash could never be
  // deleted.
  const steps: [typed: string, caret: number, shown: string][] = [
    ['1', 0, '1'],
    ['12', 2, '12-'],
    ['12-3', 4, '12-3'],
    ['12-3x', 5, '12-3'],
    ['12-', 3, '12-'],
    ['12', 2, '12'],
    ['152', 2, '15-2'],
    ['٣٤', 2, '34-'],
  ];
  for (const [typed, caret, shown] of steps) {
    edit(field, typed, caret);
    vi.runAllTimers();
    expect(field.getText()).toBe(shown);
  }
});

it('leaves a text alone as long as a keyboard composes it, but reads it as formatted', () => {
  const field = new MaskedField('UU-##');
  const input = inputOf(field);
  input.value = 'ab1';
  // While composing, the field reports the input but leaves lastText at ''. The input then differs
  // from lastText, which makes getText format the text on the fly.
  input.dispatchEvent(new InputEvent('input', { isComposing: true }));
  expect([input.value, field.getText()]).toEqual(['ab1', 'AB-1']);
  input.dispatchEvent(new Event('compositionend'));
  expect([input.value, field.getText()]).toEqual(['AB-1', 'AB-1']);
});

it('fills in a scanned text if it matches the mask', () => {
  const field = new MaskedField('##-##');
  const afterScan = vi.fn();
  field.setScanEnabled(true, afterScan);
  const scan = (text: string) => {
    vi.spyOn(DeviceHelper, 'scanQrCode').mockImplementation((onText) => onText(text));
    // Calling the handler directly lets its exception reach the test; an exception in a dispatched
    // click would not.
    field.element.querySelector<HTMLElement>('.inputTextfieldQr')?.onclick?.(new PointerEvent('click'));
  };
  scan('1234');
  expect(field.getText()).toBe('12-34');
  // The mask refuses the text before setText runs, so the old text stays and afterScan isn't
  // called a second time.
  expect(() => scan('12x')).toThrow('Can not apply the mask (##-##): invalid value (12x)');
  expect(field.getText()).toBe('12-34');
  expect(afterScan).toHaveBeenCalledTimes(1);
});

it.each([
  ['shop.example', 'http://shop.example'],
  ['ftp://shop.example', 'ftp://shop.example'],
  ['  ', ''],
])('reads the typed address "%s" as "%s"', (typed, expected) => {
  const field = new UrlField();
  // No input event is needed, since the scheme is added on reading and the input keeps what was
  // typed.
  inputOf(field).value = typed;
  expect(field.getValue()).toBe(expected);
});

it('reads a code and a phone number in the digits of any script, without the marks of a copied one', () => {
  const field = new PlainTextField();
  // Digits of four scripts between two invisible direction marks. The marks vanish, but the blanks
  // between the digits stay.
  inputOf(field).value = '\u202a+٣١ ６ ۱๒\u202c';
  expect(field.getText()).toBe('+31 6 12');
});

it('marks the input when its value is wrong or missing, also for screen readers', () => {
  const field = new TextField('Name');
  const input = inputOf(field);
  const state = () => [
    input.classList.contains('inputTextfield-error'),
    input.getAttribute('aria-invalid'),
    field.element.querySelector<HTMLElement>('.right')?.hidden,
  ];
  field.setRequired(true);
  field.markAsError();
  expect(state()).toEqual([true, 'true', false]);
  field.setRequired(false);
  field.clearValidationError();
  expect(state()).toEqual([false, 'false', true]);
});
