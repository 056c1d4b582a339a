import { MobilePermissions } from '@/client/utils/access/MobilePermissions';
import { Configuration } from '@/client/utils/store/Configuration';
import { MobileApi } from '@/rest/api/common/MobileApi';
import { isOlderThan } from '@/rest/isOlderThan';

/** Whether the user can do anything with a scanned code: confirm an operation or pay. */
export function canScanQr(): boolean {
  if (!isOlderThan(12, 0)) return Configuration.getDataForUser()?.scanQr === true;
  return (
    Configuration.getSettings().deviceActivation !== null ||
    MobilePermissions.hasPermission('makeUserPayment')
  );
}

/** The markup of a content page. Servers before 4.16 need the page's id in the query, too. */
export async function loadPageContent({ id }: { readonly id: string }): Promise<string | null> {
  return MobileApi.mobilePageContent({
    key: id,
    extraQuery: isOlderThan(16, 0) ? new Map([['id', id]]) : null,
  });
}
