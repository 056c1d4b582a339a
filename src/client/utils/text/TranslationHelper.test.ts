/*
 * Checks how texts are looked up, overridden by the server's texts, filled with arguments and
 * turned into plain text or markup. The tests run against the real bundle texts, which are placed
 * on `globalThis` together with a substitute for the loader. The overrides and the configuration
 * are module state shared by the tests. The overrides are cleared before each test, but
 * configuration data set by one test isn't reset here.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { Configuration } from '@/client/utils/store/Configuration';
import { DateTime } from '@/rest/model/json/DateTime';
import { Decimal } from '@/utils/Decimal';
import { Html } from '@/utils/Html';
import { readBundle } from '../../../../scripts/keys.mjs';
import { BiometricTypeTranslationHandler } from './BiometricTypeTranslationHandler';
import { DistanceUnitEnumTranslationHandler } from './enumTranslationHandlers';
import { applyLanguage, message, messageHtml, setupLanguage, withoutIsolates } from './TranslationHelper';

/**
 * Loads nothing and calls back at once, so the texts stay English whatever language is set, and
 * the callback can be checked without waiting.
 */
const loadBundles = vi.fn((_locale: string, onFinish?: () => void) => onFinish?.());

/**
 * The application's language is always "fr" here. `locale` is the language of the server's texts,
 * and leaving it out makes them apply.
 */
function override(translations: Record<string, string | null>, locale?: string): void {
  setupLanguage('fr', { translations, locale });
}

// The bundle texts are put back each time because the test for Arabic and Hebrew replaces them.
// The globals come first, since `override` already calls the loader through the host.
beforeEach(() => {
  Object.assign(globalThis, { keys: readBundle().texts, setupLanguage: loadBundles, log: vi.fn() });
  override({});
});

test('arguments replace all their placeholders, formatted by type', () => {
  expect(message('WIZARDS.progress', 2, 5)).toBe('Step 2 of 5');
  // A null argument leaves its place empty instead of showing "null".
  expect(message('WIZARDS.progress', 2, null)).toBe('Step 2 of ');
  expect(message('GENERAL.error.invalidFingerprintPassword', 'PIN')).toBe(
    'Your PIN is not valid anymore and you have to enroll a new fingerprint. Please enter a valid PIN and try again.',
  );
  // The formats have to be set before the date is formatted, as the formatter takes them from the
  // configuration.
  Configuration.setMobileData({ dateFormat: 'ymdDash', timeFormat: 'h24' }, 'guestData');
  const date = DateTime.parse('2024-03-05T07:08:09');
  expect(message('UI.rangeFromTo', date, Decimal.parse('1234.5'))).toBe('From 2024-03-05 07:08 to 1.234,50');
  // An object is shown by its name. A plain whole number gets no decimals, unlike the `Decimal`
  // above.
  expect(message('UI.rangeFromTo', { id: '7', name: 'Ann' }, 12345)).toBe('From Ann to 12.345');
});

test('in Arabic and Hebrew, arguments keep their own order on the screen, but no marks elsewhere', () => {
  const texts = { 'UI.rangeFromTo': { value: 'من {0} إلى {1}' }, 'UI.maxFileSize': { value: '({0} עד)' } };
  Object.assign(globalThis, { keys: texts });
  const period = message('UI.rangeFromTo', '31/12/2024', '');
  // The empty second argument gets no isolate marks, since only a text that isn't empty is
  // wrapped.
  expect(period).toBe('من \u206831/12/2024\u2069 إلى ');
  expect(withoutIsolates(period)).toBe('من 31/12/2024 إلى ');
  expect(message('UI.maxFileSize', '5 MB')).toBe('(\u20685 MB\u2069 עד)');
  // Escaping comes before wrapping, so the marks enclose "&lt;5". An `Html` argument is inserted
  // without marks.
  expect(messageHtml('UI.rangeFromTo', '<5', Html.trust('<b>7</b>')).markup).toBe(
    'من \u2068&lt;5\u2069 إلى <b>7</b>',
  );
});

// A second pass would replace the "{1}" that came in with the first argument, and a replacement
// string instead of a function would expand "$&".
test('braces within an argument are left alone', () => {
  expect(message('UI.rangeFromTo', 'a{1}{3}$&', 'b')).toBe('From a{1}{3}$& to b');
});

test('a translation may show an argument that the English text leaves out', () => {
  // The English text has only "{0}", so the 3 goes unused until a translation contains "{1}".
  expect(message('ACCOUNTS.amountFormat', '1.00', 3)).toBe('1.00');
  override({ 'ACCOUNTS.amountFormat': '{0} ({1})' });
  expect(message('ACCOUNTS.amountFormat', '1.00', 3)).toBe('1.00 (3)');
});

test('texts of the server take precedence if the bundles have the key and the language is the same', () => {
  const texts = { 'UI.yes': 'Oui', 'UI.no': null, 'UI.user': '', 'UI.unheardOf': 'Jamais' };
  for (const locale of [undefined, 'fr', 'fr_CA']) {
    override(texts, locale);
    // A null override falls back to the bundle's text, while an empty one counts as a text and is
    // shown as such.
    expect([message('UI.yes'), message('UI.no'), message('UI.user')]).toEqual(['Oui', 'No', '']);
  }
  // The server does send this key, but the bundles lack it, so the override is ignored. The cast
  // is needed because the key isn't a `TranslationKey`.
  expect(message('UI.unheardOf' as 'UI.yes')).toBe('???UI.unheardOf???');
  expect(message('NotificationTypeEnum.abcd')).toBe('???NotificationTypeEnum.abcd???');

  // "de" differs from the application's "fr", so none of the server's texts apply.
  override(texts, 'de');
  expect(message('UI.yes')).toBe('Yes');
});

test.each([
  ['<b>A&amp;B</b>: {0} > {1}', 'A&B: <i> > &amp;'],
  ['<b>{0}</b><br/>1 < 2<BR />{1}', '<i>\n1 < 2\n&amp;'],
  ['<none>', '<none>'],
])('the formatted text %j loses its markup, and nothing else, where plain text is shown', (text, shown) => {
  override({ 'UI.rangeFromTo': text });
  expect(message('UI.rangeFromTo', '<i>', '&amp;')).toBe(shown);
});

// The server's texts carry no locale here, so they apply to "es" as well.
test('a change of language applies the texts of the current data and calls back once the bundles are loaded', () => {
  Configuration.setMobileData({ translations: { translations: { 'UI.yes': 'Si' } } }, 'guestData');
  const onFinish = vi.fn();
  applyLanguage('es', onFinish);
  expect(loadBundles).toHaveBeenLastCalledWith('es', onFinish);
  expect(onFinish).toHaveBeenCalledOnce();
  expect(message('UI.yes')).toBe('Si');
});

test('in markup, arguments are escaped unless they are markup', () => {
  expect(messageHtml('PAYMENTS.paidTo', '<i>5</i>').markup).toBe('Paid <b>&lt;i&gt;5&lt;/i&gt;</b> to');
  // `Html.format` escapes the inserted "<PIN>" but keeps its own "<br>", and `messageHtml` doesn't
  // escape the result again.
  expect(messageHtml('USERS.activePasswords', Html.format`<br>${'<PIN>'}`).markup).toContain(
    ':<br>&lt;PIN&gt;<br>',
  );
});

test('enum constants without a usage or a value have no text', () => {
  expect(DistanceUnitEnumTranslationHandler.translate('mile')).toBe('mi');
  expect(DistanceUnitEnumTranslationHandler.translate(null)).toBeNull();
  expect(BiometricTypeTranslationHandler.translate('USE', 'FACE')).toBe('Use Face ID');
  // A missing value gives null, unlike a missing key, which gives a text between question marks.
  expect(BiometricTypeTranslationHandler.translate('USE', null)).toBeNull();
  expect(BiometricTypeTranslationHandler.translate('ERROR_INVALID_DISABLED', 'FINGERPRINT', 'PIN')).toContain(
    'current PIN',
  );
});
