import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { installCodeScanner } from '@/client/widgets/fields/scanCode';
import { host } from '@/host/HostLibrary';
import { MaskedField } from './MaskedField';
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

/** Types or deletes at the caret, as a keyboard does. */
function edit(field: TextField, text: string, caret = text.length): void {
  const input = inputOf(field);
  input.value = text;
  input.setSelectionRange(caret, caret);
  input.dispatchEvent(new Event('input', { bubbles: true }));
}

it('tells once of a text that was typed, and never of one that was set', () => {
  const field = new TextField();
  const [onInstantChange, onChange] = [vi.fn(), vi.fn()];
  field.addInstantChangeHandler(onInstantChange);
  field.addChangeHandler(onChange);
  field.setText('set');
  vi.runAllTimers();
  expect(onInstantChange).not.toHaveBeenCalled();
  for (const text of ['a', 'ab', 'abc']) edit(field, text);
  vi.runAllTimers();
  expect(onInstantChange).toHaveBeenCalledTimes(1);
  expect(onChange).not.toHaveBeenCalled();
  inputOf(field).dispatchEvent(new Event('change', { bubbles: true }));
  expect(onChange).toHaveBeenCalledTimes(1);
});

it('keeps typed text in the form of its mask, and refuses the rest', () => {
  const field = new MaskedField('##-##');
  const steps: [typed: string, caret: number, shown: string][] = [
    ['1', 0, '1'],
    ['12', 2, '12-'],
    ['12-3', 4, '12-3'],
    ['12-3x', 5, '12-3'],
    ['12-', 3, '12-'],
    ['12', 2, '12'],
    ['152', 2, '15-'],
  ];
  for (const [typed, caret, shown] of steps) {
    edit(field, typed, caret);
    vi.runAllTimers();
    expect(field.getText()).toBe(shown);
  }
});

it('fills in what was scanned when it fits the mask', () => {
  const field = new MaskedField('##-##');
  const afterScan = vi.fn();
  field.setScanEnabled(true, afterScan);
  const scan = (text: string) => {
    installCodeScanner((onText) => onText(text));
    field.element.querySelector<HTMLElement>('.inputTextfieldQr')?.onclick?.(new PointerEvent('click'));
  };
  scan('1234');
  expect(field.getText()).toBe('12-34');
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
  inputOf(field).value = typed;
  expect(field.getValue()).toBe(expected);
});

it('shows the mark of a wrong or missing value on the input, also to screen readers', () => {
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
