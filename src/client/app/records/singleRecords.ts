import { LoggedUser } from '@/client/ui/LoggedUser';
import { Configuration } from '@/client/utils/store/Configuration';
import type { RecordPermissions } from '@/rest/model/access/Permissions';
import { RecordLayoutEnum } from '@/rest/model/enums';
import type { RecordType } from '@/rest/model/operations/CustomRecord';

// If a user can have only one record of a type, the menu opens this record by its id in the permissions. So the id must
// be updated whenever such a record is created or removed.

export function isOwn(owner: string): boolean {
  return owner === 'self' || LoggedUser.isCurrentUser(owner);
}

/** Makes the menu open this record. Records of other users are ignored, because the menu doesn't show them. */
export function rememberSingleRecord(type: RecordType, owner: string, id: string): void {
  if (type.layout !== RecordLayoutEnum.SINGLE || !(owner === 'system' || isOwn(owner))) return;
  for (const entry of getEntries(owner === 'system' ? 'system' : 'user')) {
    if (entry.type?.id === type.id) entry.singleRecordId = id;
  }
}

export function forgetSingleRecord(id: string): void {
  for (const entry of [...getEntries('system'), ...getEntries('user')]) {
    if (entry.singleRecordId === id) delete entry.singleRecordId;
  }
}

function getEntries(list: 'system' | 'user'): readonly RecordPermissions[] {
  return Configuration.getAuth()?.permissions?.records?.[list] ?? [];
}
