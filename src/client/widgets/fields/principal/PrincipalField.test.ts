/*
 * Checks how the principal field picks an input for the type of principal and what value it
 * returns. Each test types into the field's first input and compares `getValue`, which names the
 * type by its internal name, or is null for a blank text. Placeholders between question marks are
 * message keys.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { openShell } from '@/client/ui/testing/openShell';
import type { PrincipalType } from '@/rest/model/access/Auth';
import { PrincipalField, type PrincipalFieldOptions } from './PrincipalField';

const account: PrincipalType = { id: '1', internalName: 'account', kind: 'accountNumber', mask: '##-##' };
const username: PrincipalType = { id: '2', internalName: 'username', name: 'Login name', kind: 'username' };
const device: PrincipalType = { id: '3', kind: 'trustedDevice' };
const card: PrincipalType = {
  id: '4',
  internalName: 'card',
  name: 'Card',
  kind: 'token',
  tokenType: 'swipe',
};

beforeEach(() => void openShell());

/**
 * Adds to the text that is already there, with one event for each key. An empty text fires nothing
 * and just returns the current input.
 */
function type(field: PrincipalField, text: string): HTMLInputElement {
  const input = field.element.querySelector('input') as HTMLInputElement;
  for (const key of text) {
    input.value += key;
    input.dispatchEvent(new Event('input', { bubbles: true }));
  }
  return input;
}

// A device can't be typed, so the account is used in the second case, and its mask turns 1234 into
// 12-34. In the third, the default is matched by its id, and the mask drops the "a". In the first,
// the result has no `principalType` key at all, which the strict comparison checks.
it.each<[PrincipalFieldOptions, string, string, object | null]>([
  [{ types: [account, username] }, 'anna', '???UI.user???', { principal: 'anna' }],
  [
    { types: [device, account] },
    '1234',
    '???USERS.accountNumber??? - ##-##',
    { principal: '12-34', principalType: 'account' },
  ],
  [
    { types: [username, account], defaultType: { id: '1' } },
    '1a',
    '##-##',
    { principal: '1', principalType: 'account' },
  ],
  [{ types: [card], promptsEntry: true }, '  ', '???UI.enterCardNumberHere???', null],
])('asks for the principal of %j', (options, text, placeholder, value) => {
  const field = new PrincipalField(options);
  expect(type(field, text).placeholder).toBe(placeholder);
  expect(field.getValue()).toStrictEqual(value);
});

it('uses the input for the type that is set or selected', () => {
  const field = new PrincipalField({ types: [account, username], defaultType: account });
  const onChange = vi.fn();
  field.addChangeHandler(onChange);
  // The type is given by its id here, but comes back as "username".
  field.setValue({ principal: 'ann', principalType: '2' });
  type(field, 'a');
  expect(field.getValue()).toEqual({ principal: 'anna', principalType: 'username' });
  // The option and the confirm button are looked up only when their turn comes, after the click
  // that opens the list.
  for (const target of [field.element.querySelector('button'), '.optionLabel', '#confirm']) {
    (typeof target === 'string' ? document.querySelector<HTMLElement>(target) : target)?.click();
  }
  // Selecting the account discards "anna" and switches to an input for digits.
  expect([field.getValue(), type(field, '').type, onChange.mock.calls.length]).toEqual([null, 'tel', 1]);
});

it('keeps the text that was set before the input for a custom field had loaded', async () => {
  const customField = { name: 'Member number', type: 'string', control: 'text', pattern: '###-#' } as const;
  const field = new PrincipalField({ types: [{ internalName: 'number', kind: 'customField', customField }] });
  // The input doesn't exist yet, so the field has to hold on to "00". The typed 71 then makes
  // 0071, which the pattern writes as 007-1.
  field.setValue({ principal: '00' });
  await vi.dynamicImportSettled();
  type(field, '71');
  expect(field.getValue()).toEqual({ principal: '007-1', principalType: 'number' });
}, 30_000);

// With the device left out, no type remains to ask for, so the constructor throws at once.
it('refuses a list without any type that can be typed', () => {
  expect(() => new PrincipalField({ types: [device] })).toThrow(RangeError);
});
