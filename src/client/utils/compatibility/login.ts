import { MobileModelHelper } from '@/client/utils/entities/MobileModelHelper';
import { MobileApi } from '@/rest/api/common/MobileApi';
import type { ExtraQuery } from '@/rest/api/operations';
import { isOlderThan } from '@/rest/isOlderThan';
import type { MobileData } from '@/rest/model/common/MobileData';

/** Servers before 4.13 identify a PIN by its id, which newer ones don't accept. */
export function getPinIdQuery({ pinId = null }: { readonly pinId?: string | null }): ExtraQuery | null {
  return isOlderThan(13, 0) ? new Map([['pinId', pinId]]) : null;
}

/** The language of the loaded data; requested from the server when the data don't name it. */
export async function getLocale(isGuest: boolean, data: MobileData | null): Promise<string | null> {
  if (data?.locale) return data.locale;
  // Don't tell the server which texts are cached: it would leave out current texts, and their locale with them.
  const answer = await (isGuest
    ? MobileApi.getMobileDataForGuest(MobileModelHelper.getDataForGuestParams(null, 'translations.locale'))
    : MobileApi.getMobileDataForUser(MobileModelHelper.getDataForUserParams(null, ['translations.locale'])));
  return answer.locale ?? answer.translations?.locale ?? null;
}
