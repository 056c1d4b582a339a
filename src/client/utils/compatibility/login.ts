import { MobileModelHelper } from '@/client/utils/entities/MobileModelHelper';
import { ContextApiCallback } from '@/rest/ApiCallback';
import { MobileApi } from '@/rest/api/MobileApi';
import type { ExtraQuery } from '@/rest/api/operations';
import { isOlderThan } from '@/rest/isOlderThan';
import type { MobileData } from '@/rest/model/common/MobileData';

/** Servers before 4.13 know a PIN by its id, which newer ones don't take. */
export function getPinIdQuery({ pinId = null }: { readonly pinId?: string | null }): ExtraQuery | null {
  return isOlderThan(13, 0) ? new Map([['pinId', pinId]]) : null;
}

/** The language of the data; the server is asked when they don't tell. */
export function getLocale(
  isGuest: boolean,
  data: MobileData | null,
  receive: (locale: string | null) => void,
): void {
  if (data?.locale) {
    receive(data.locale);
    return;
  }
  const callback = new ContextApiCallback<MobileData | null>(null, (answer) =>
    receive(answer?.locale ?? answer?.translations?.locale ?? null),
  );
  // Nothing is said about the kept data, or the server would leave out those that are current.
  if (isGuest) {
    const parameters = MobileModelHelper.getDataForGuestParams(null, 'translations.locale');
    MobileApi.getMobileDataForGuest(parameters, null, callback);
  } else {
    const parameters = MobileModelHelper.getDataForUserParams(null, ['translations.locale']);
    MobileApi.getMobileDataForUser(parameters, callback);
  }
}
