/*
 * Turns the audit data of a record into pairs of label and text for the record list and the
 * details page. Both functions return the date before the person, and leave it to their callers to
 * omit lines without a value.
 */
import { formatter } from '@/client/utils/format/MobileFormatter';
import { formatMoment } from '@/client/utils/format/serverDates';
import { message } from '@/client/utils/text/TranslationHelper';
import type { RecordAudit } from '@/rest/model/operations/CustomRecord';

type Line = readonly [label: string, text: string];

export function describeCreation(record: RecordAudit): Line[] {
  return [
    [message('RECORDS.creationDate'), formatMoment(record.creationDate)],
    [message('RECORDS.createdBy'), formatter().formatDisplayName(record.createdBy)],
  ];
}

export function describeLastChange(record: RecordAudit): Line[] {
  return [
    [message('RECORDS.lastModifiedDate'), formatMoment(record.lastModificationDate)],
    [message('RECORDS.modifiedBy'), formatter().formatDisplayName(record.lastModifiedBy)],
  ];
}
