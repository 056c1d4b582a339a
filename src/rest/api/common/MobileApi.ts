import { html, object, text } from '@/rest/api/kinds';
import { operations } from '@/rest/api/operations';
import type { GuestData, UserData } from '@/rest/model/common/MobileData';

export const MobileApi = operations('MobileApi', {
  getMobileDataForGuest: {
    send: 'GET /mobile/data-for-guest',
    query: {
      tesmarVersion: text,
      headerIf: text,
      footerIf: text,
      themeIf: text,
      welcomePageIf: text,
      translationsIf: text,
      deviceId: text,
      pinPrincipal: text,
    },
    extraQuery: true,
    result: object<GuestData>,
  },
  getMobileDataForUser: {
    send: 'GET /mobile/data-for-user',
    query: {
      tesmarVersion: text,
      themeIf: text,
      translationsIf: text,
      mobileHelpIf: text,
      posHelpIf: text,
      homePageIf: text,
    },
    result: object<UserData>,
  },
  mobilePageContent: { send: 'GET /mobile/page/{key}', extraQuery: true, result: html },
});
