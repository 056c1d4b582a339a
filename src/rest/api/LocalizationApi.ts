/*
 * Declares the call that saves the chosen locale, sent as an object with one text.
 */
import { object } from './kinds';
import { operations } from './operations';

export const LocalizationApi = operations('LocalizationApi', {
  saveLocalizationSettings: {
    send: 'POST /localization/settings',
    body: { localizationSettings: object<{ locale: string }> },
  },
});
