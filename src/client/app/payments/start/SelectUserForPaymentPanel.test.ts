/*
 * Checks which buttons the panel offers, in which order, and which single option it reports for a
 * given mode, set of permissions and payment data. Permissions come from a set that is filled anew
 * for each case, and the texts from the key bundle, so a changed translation can also break a
 * case.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import type { PaymentMode } from '@/client/model/payments/PaymentMode';
import { openShell } from '@/client/ui/testing/openShell';
import { Configuration } from '@/client/utils/store/Configuration';
import { host } from '@/host/HostLibrary';
import type { PrincipalType } from '@/rest/model/access/Auth';
import type { PaymentData } from '@/rest/model/banking/PaymentData';
import type { MobileAppOperationEnum } from '@/rest/model/enums';
import { readBundle } from '../../../../../scripts/keys.mjs';
import { SelectUserForPaymentPanel } from './SelectUserForPaymentPanel';

/**
 * Vitest moves `vi.mock` above the imports. `vi.hoisted` moves the set up as well, so that it
 * exists before an imported module can ask for a permission.
 */
const granted = vi.hoisted(() => new Set<string>());
vi.mock('@/client/utils/access/MobilePermissions', () => ({
  MobilePermissions: {
    hasPermission: (name: string) => granted.has(name),
    hasAnyPermission: (names: string[]) => names.some((name) => granted.has(name)),
  },
}));

/**
 * The expected texts "To Login name" and "To E-mail" don't come from `name`, which is "Login" here
 * and absent in the next type. "Manual enter Badge" does show a name.
 */
const login: PrincipalType = { id: '1', kind: 'username', name: 'Login' };
const mail: PrincipalType = { id: '2', kind: 'email' };
const code: PrincipalType = { id: '3', kind: 'token', tokenType: 'qrcode', name: 'Badge' };
const tag: PrincipalType = { id: '4', kind: 'token', tokenType: 'nfcTag', name: 'Card' };
/**
 * Makes `type` the default, so it becomes a quick input if it can be typed, while `mail` remains a
 * button. A card can't be typed, so `quick(tag)` gives two buttons and no "Next".
 */
const quick = (type: PrincipalType): PaymentData => ({
  principalTypes: [type, mail],
  defaultPrincipalType: type.id,
  defaultIdMethod: 'principalType',
});

beforeEach(() => {
  openShell();
  Object.assign(host, { keys: readBundle().texts });
  // With both settings on, a card option that is absent from a case is due to its mode,
  // permissions or data.
  vi.spyOn(Configuration, 'isNfcSupported').mockReturnValue(true);
  vi.spyOn(Configuration, 'isPosMode').mockReturnValue(true);
});

// Each row holds the title, mode, permissions, data, expected texts and single option. One button
// doesn't imply a single option: the fixed list shows only "To User" but expects null, because the
// panel excludes `allowedUsers`.
test.each<[string, PaymentMode, MobileAppOperationEnum[], PaymentData, string[], string | null]>([
  [
    'only the system',
    'MAKE',
    ['makeSystemPayment'],
    { allowAutocomplete: true },
    ['To System account'],
    'system',
  ],
  [
    'a fixed list',
    'MAKE',
    ['makeUserPayment', 'acceptTicket'],
    { allowedUsers: [{}], allowContacts: true },
    ['To User'],
    null,
  ],
  ['a quick input', 'MAKE', ['makeUserPayment'], quick(login), ['Next', 'To E-mail'], null],
  [
    'a card as the default',
    'MAKE',
    ['makeUserPayment'],
    quick(tag),
    ['NFC - Contactless', 'To E-mail'],
    null,
  ],
  [
    'a default type that no quick input shows',
    'MAKE',
    ['makeUserPayment'],
    { principalTypes: [login], defaultPrincipalType: login.id },
    ['To Login name'],
    'principal',
  ],
  ['a code to scan', 'MAKE', ['makeUserPayment'], { principalTypes: [code] }, ['Scan QR / Barcode'], 'scan'],
  [
    'a code that may be typed',
    'REQUEST',
    ['sendPaymentRequestToUser'],
    { principalTypes: [{ ...code, allowManualInput: true }, tag] },
    ['Manual enter Badge'],
    'principal',
  ],
  [
    'the look-up as the default',
    'EXTERNAL',
    [],
    { ...quick(login), defaultIdMethod: 'autocomplete', allowAutocomplete: true },
    ['To User', 'To Login name', 'To E-mail'],
    null,
  ],
  [
    'a point of sale',
    'RECEIVE',
    ['receivePayment', 'acceptTicket', 'makeSystemPayment'],
    { principalTypes: [mail], allowContacts: true },
    ['From E-mail'],
    'principal',
  ],
])('offers the ways to name the other party for %s', (_, mode, permissions, data, texts, singleOption) => {
  // The set outlives a case, so the permissions of the previous one have to go first.
  granted.clear();
  for (const permission of permissions) granted.add(permission);
  const panel = new SelectUserForPaymentPanel(mode, data);
  // Includes the button of the quick input, which is why "Next" is among the expected texts. Where
  // a button has no separate text element, its whole content is compared.
  const buttons = [...panel.element.querySelectorAll('.inputButton')];
  expect(buttons.map((button) => (button.querySelector('.inputButtonText') ?? button).textContent)).toEqual(
    texts,
  );
  expect(panel.singleOption).toBe(singleOption);
});
