/*
 * Shows the month's use of text messages and, once the phones have been loaded, a link that fits
 * them. The section is returned at once with the link hidden; later `chooseLink` picks a text and
 * an action, and `showLink` puts them into the same element. If loading fails or no link applies,
 * the quota stands alone.
 */
import { disablePhoneForSms, enablePhoneForSms } from '@/client/app/settings/smsPhones';
import type { Page } from '@/client/ui/Page';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { shell } from '@/client/utils/shell';
import { message, messageHtml } from '@/client/utils/text/TranslationHelper';
import { ComponentEventHelper } from '@/client/widgets/core/ComponentEventHelper';
import { element } from '@/client/widgets/core/element';
import { PhonesApi } from '@/rest/api/users/PhonesApi';
import { PhoneKind } from '@/rest/model/enums';
import type { NotificationSettingsDataForEdit } from '@/rest/model/messaging/NotificationSettings';
import type { PhonesListData } from '@/rest/model/users/Phone';
import { type Html, setContent } from '@/utils/Html';
import { SettingsSection } from './SettingsSection';

type PhoneLink = readonly [text: string | Html, onTap: () => unknown];

/** The month's quota of text messages, and a link for choosing the phone that gets them. */
export function createSmsSection(page: Page, data: NotificationSettingsDataForEdit): SettingsSection {
  // A number that the server leaves out is shown as 0.
  const quota = message(
    'NOTIFICATION_SETTINGS.smsCount',
    data.smsCountThisMonth ?? 0,
    data.maxSmsPerMonth ?? 0,
  );
  const link = element('div', 'smsPhoneLink');
  link.hidden = true;
  const fields = ['canEnableForSms', 'phones', 'canCreateMobile'];
  page.load(PhonesApi.getUserPhonesListData, { user: 'self', fields }, { progress: false }).then(
    (phones) => showLink(link, chooseLink(page, phones)),
    // Ignore the error: the settings can be changed without the link.
    () => {},
  );
  return new SettingsSection('NOTIFICATION_SETTINGS.sms', [element('div', '', quota), link]);
}

function showLink(link: HTMLElement, chosen: PhoneLink | null): void {
  if (!chosen) return;
  const [text, onTap] = chosen;
  setContent(link, text);
  // Only a plain text gets the style of a link: a text with markup contains a link already.
  link.classList.toggle('anchor', typeof text === 'string');
  ComponentEventHelper.addTapHandler(link, onTap);
  link.hidden = false;
  // The link appears only after the phones have arrived, which changes the height of the content.
  ScriptBridge.refreshScroll(false);
}

/**
 * The order of the cases matters. A single mobile phone gets a direct link, to disable it if it is
 * enabled for SMS and to enable it otherwise. With two mobiles and `canEnableForSms`, the link
 * leads to the user's configuration. With no mobile, only `canCreateMobile` yields a link, for
 * adding a phone.
 */
function chooseLink(
  page: Page,
  { phones = [], canEnableForSms, canCreateMobile }: PhonesListData,
): PhoneLink | null {
  const { navigation } = shell();
  const mobiles = phones.filter(({ type }) => type === PhoneKind.MOBILE);
  // The permission alone isn't enough: without a mobile phone there is nothing to enable.
  const canEnable = canEnableForSms && mobiles.length > 0;
  if (!canEnable && !canCreateMobile) return null;
  const only = mobiles.length === 1 ? mobiles[0] : undefined;
  if (only?.enabledForSms)
    return [message('CONFIGURATION.disablePhoneForSMS', only.name), () => disablePhoneForSms(page, only)];
  if (only) return [message('CONFIGURATION.enablePhoneForSMS'), () => enablePhoneForSms(page, mobiles)];
  if (canEnable)
    return [
      messageHtml('NOTIFICATION_SETTINGS.enableDisablePhoneForSms'),
      () => navigation.backOrOpen('USER_CONFIGURATION'),
    ];
  return [
    message('NOTIFICATION_SETTINGS.addMobilePhoneForSms'),
    () => navigation.open('EDIT_PHONE', { canCreateMobile: true, userId: 'self' }),
  ];
}
