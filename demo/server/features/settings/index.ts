/*
 * Lets members choose their language and ask for the removal of their data, and adds the routes
 * for text messages. The same list of locales goes into the start-up data and into the check of a
 * chosen one, so the application offers exactly what saving accepts.
 */
import { LocalizationApi } from '@/rest/api/common/LocalizationApi';
import { PrivacySettingsApi } from '@/rest/api/users/PrivacySettingsApi';
import type { Member } from '../../bank/Members';
import type { Feature } from '../../Feature';
import { permit } from '../../http/refusals';
import { invalid } from '../../http/Validation';
import { LANGUAGES } from './languages';
import { smsPhones } from './smsPhones';

/** The members who asked the administration to delete their accounts. */
export class RemovalRequests {
  /**
   * Being a set, it holds a member once, however often the request is repeated.
   */
  readonly members = new Set<Member>();
}

export const settings: Feature = (bank, routes) => {
  const allowedLocales = Object.entries(LANGUAGES).map(([code, name]) => ({ code, name }));
  bank.views.guestData.add(() => ({ allowedLocales }));
  bank.views.userData.add(() => ({ allowedLocales }));

  routes.on(LocalizationApi.saveLocalizationSettings, ({ localizationSettings: { locale } }, { member }) => {
    if (!allowedLocales.some(({ code }) => code === locale)) throw invalid('locale', 'Language is invalid.');
    member.locale = locale;
  });
  routes.on(
    PrivacySettingsApi.requestDataRemoval,
    (_, { member }) => {
      permit(member.role !== 'administrator');
      bank.use(RemovalRequests).members.add(member);
    },
    { since: '4.17' },
  );
  smsPhones(bank, routes);
};
