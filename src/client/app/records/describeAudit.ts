import { formatter } from '@/client/utils/format/MobileFormatter';
import { message } from '@/client/utils/text/TranslationHelper';
import { JsonHelper } from '@/rest/model/json/JsonHelper';
import type { RecordAudit } from '@/rest/model/operations/CustomRecord';

type Line = readonly [label: string, text: string];

export function formatRecordDate(
  record: RecordAudit,
  member: 'creationDate' | 'lastModificationDate',
): string {
  return formatter().formatDateTime(JsonHelper.getDateTime(record, member));
}

export function describeCreation(record: RecordAudit): Line[] {
  return [
    [message('RECORDS.creationDate'), formatRecordDate(record, 'creationDate')],
    [message('RECORDS.createdBy'), formatter().formatDisplayName(record.createdBy)],
  ];
}

export function describeLastChange(record: RecordAudit): Line[] {
  return [
    [message('RECORDS.lastModifiedDate'), formatRecordDate(record, 'lastModificationDate')],
    [message('RECORDS.modifiedBy'), formatter().formatDisplayName(record.lastModifiedBy)],
  ];
}
