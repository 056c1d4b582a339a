import { disablePhoneInput, phonesToEnable } from '@/client/app/profileEditing/phonesForSms';
import { Icon } from '@/client/model/Icon';
import { reloadWithNotice } from '@/client/ui/notices/reloadWithNotice';
import type { Page } from '@/client/ui/Page';
import { shell } from '@/client/utils/shell';
import { message } from '@/client/utils/text/TranslationHelper';
import type { MenuEntry } from '@/client/widgets/lists/MenuList';
import { PhonesApi } from '@/rest/api/users/PhonesApi';
import { PhoneKind } from '@/rest/model/enums';
import type { ListedPhone, PhonesListData } from '@/rest/model/users/Phone';

/** Entries to enable text messages on mobile phones that lack them, and to disable them on each phone that has them. */
export function getSmsEntries(page: Page, { canEnableForSms, phones = [] }: PhonesListData): MenuEntry[] {
  if (!canEnableForSms) return [];
  const mobiles = phones.filter(({ type }) => type === PhoneKind.MOBILE);
  const candidates = mobiles.filter(({ enabledForSms }) => !enabledForSms);
  const enabled = mobiles.filter(({ enabledForSms }) => enabledForSms);
  return [
    ...(candidates.length > 0 ? [getEnableEntry(page, candidates)] : []),
    ...enabled.map((phone) => ({
      icon: Icon.MOBILE,
      text: message('CONFIGURATION.disablePhoneForSMS', phone.name),
      description: message('CONFIGURATION.disablePhoneForSMS.description', phone.number),
      onTap: () => disablePhoneForSms(page, phone),
    })),
  ];
}

/** Enables text messages at once for a single verified phone. Several phones or an unverified one open another page. */
export async function enablePhoneForSms(page: Page, phones: readonly ListedPhone[]): Promise<void> {
  const [phone, another] = phones;
  if (!phone?.verified || another) {
    phonesToEnable.give(phones);
    shell().navigation.open('ENABLE_PHONE_FOR_SMS');
    return;
  }
  await page.write(PhonesApi.enablePhoneForSms, { idOrNumber: phone.id ?? '' });
  reloadWithNotice(message('PHONES.infoEnabledForSMS', phone.number));
}

/** Disables text messages for the phone at once, or opens a page that asks for the credential if one is required. */
export async function disablePhoneForSms(page: Page, { id = '' }: ListedPhone): Promise<void> {
  const input = await page.load(PhonesApi.getPasswordInputForDisablePhoneForSms, { idOrNumber: id });
  if (input) {
    disablePhoneInput.give(input);
    shell().navigation.open('DISABLE_PHONE_FOR_SMS', { id });
    return;
  }
  await page.write(PhonesApi.disablePhoneForSms, { idOrNumber: id });
  reloadWithNotice(message('CONFIGURATION.phoneDisabledForSms'));
}

function getEnableEntry(page: Page, candidates: readonly ListedPhone[]): MenuEntry {
  const only = candidates.length === 1 ? candidates[0] : undefined;
  return {
    icon: Icon.SMS,
    text: only
      ? message('CONFIGURATION.enableSinglePhoneForSMS', only.name)
      : message('CONFIGURATION.enablePhoneForSMS'),
    description: only
      ? message('CONFIGURATION.enableSinglePhoneForSMS.description', only.number)
      : message('CONFIGURATION.enablePhoneForSMS.description'),
    onTap: () => enablePhoneForSms(page, candidates),
  };
}
