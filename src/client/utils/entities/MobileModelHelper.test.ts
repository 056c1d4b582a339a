/*
 * Checks which stamps and login details the requests for guest and user data contain. Server
 * version, options and language flag are shared state that the first test changes, so they are set
 * again before each test.
 */
import '@/host/library';
import { beforeEach, expect, test } from 'vitest';
import { Configuration } from '@/client/utils/store/Configuration';
import { restSettings } from '@/rest/restHooks';
import { MobileModelHelper } from './MobileModelHelper';

/**
 * Without a footer and a welcome page, whose stamps are therefore null. The header has no version,
 * which gives "7|null", and the theme's hash takes precedence over its id.
 */
const KEPT = {
  tesmarVersion: '4.17.2',
  theme: { contentHash: 'abc', id: '1' },
  translations: { id: '7', version: 3, dataTranslationId: '2', dataTranslationVersion: 5 },
  header: { id: '7' },
  homePage: { id: '8', version: 1 },
};

let version = '4.17';
restSettings.getServerVersion = () => version;

beforeEach(() => {
  version = '4.17';
  Object.assign(window, { isMobile: false, options: {} });
  Configuration.languageChanged = false;
  Configuration.setPinResult({ principal: 'ann', pin: { id: '5' } });
});

test('requests for a guest what has changed', () => {
  // With nothing stored there is nothing to compare, so neither stamps nor login details are sent.
  expect(MobileModelHelper.getDataForGuestParams(null, 'theme')).toEqual({
    fields: ['theme', '-translations.countries'],
  });
  const params = {
    fields: ['-translations.countries'],
    tesmarVersion: '4.17.2',
    themeIf: 'abc',
    translationsIf: '7|3|2|5',
    footerIf: null,
    headerIf: '7|null',
    welcomePageIf: null,
    deviceId: null,
    pinPrincipal: 'ann',
  };
  expect(MobileModelHelper.getDataForGuestParams(KEPT)).toEqual(params);

  Object.assign(window, { options: { useOnlyBuiltinTranslations: 'TRUE' } });
  expect(MobileModelHelper.getDataForGuestParams(KEPT).translationsIf).toBe('false');

  // After a change of the language only the theme's stamp remains; the translations' stamp is
  // dropped even though the option from the previous step is still on. With server version 4.12
  // the PIN is named by its id instead of the principal.
  Configuration.languageChanged = true;
  version = '4.12';
  const { fields, tesmarVersion, themeIf, deviceId } = params;
  expect(MobileModelHelper.getDataForGuestParams(KEPT)).toEqual({
    fields,
    tesmarVersion,
    themeIf,
    deviceId,
    pinId: '5',
  });
});

test('requests for a user what has changed, or a single part', () => {
  const params = MobileModelHelper.getDataForUserParams(KEPT);
  // Comparing the keys as a list also fixes their order.
  expect(Object.keys(params)).toEqual([
    'themeIf',
    'translationsIf',
    'mobileHelpIf',
    'posHelpIf',
    'homePageIf',
    'fields',
    'tesmarVersion',
  ]);
  expect(MobileModelHelper.getDataForUserParams(KEPT, ['homePage'], ['homePageIf'])).toEqual({
    homePageIf: '8|1',
    fields: ['-translations.countries', 'homePage'],
    tesmarVersion: '4.17.2',
  });
});
