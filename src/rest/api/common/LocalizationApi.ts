import { object } from '@/rest/api/kinds';
import { operations } from '@/rest/api/operations';

export const LocalizationApi = operations('LocalizationApi', {
  saveLocalizationSettings: {
    send: 'POST /localization/settings',
    body: { localizationSettings: object<{ locale: string }> },
  },
});
