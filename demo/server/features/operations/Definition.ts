import type { NotificationLevelEnum } from '@/rest/model/enums';
import type { CustomOperation } from '@/rest/model/operations/CustomOperation';
import type { ResultColumn } from '@/rest/model/operations/ResultColumn';
import type { ResultRow, RunOperationResult } from '@/rest/model/operations/RunOperationResult';
import type { Context } from '../../bank/Context';
import type { Values } from '../../bank/customFields';
import type { Member } from '../../bank/Members';
import { cutPage, type Paging } from '../../http/paging';
import { download, json, type Reply } from '../../http/Reply';

export interface Run extends Paging {
  /** The checked values of the operation's form. */
  readonly values: Values;
  /** The key of the user, transfer, record or other entity that the operation runs on. */
  readonly subject: string;
  readonly file: File | null;
  readonly scannedQrCode?: string | null;
  readonly isExport: boolean;
}

type Answer = RunOperationResult | Reply<unknown>;

export interface Definition {
  readonly operation: CustomOperation;
  /** Whether the member may run the operation. */
  readonly isFor: (member: Member) => boolean;
  /** True if the operation runs on another user. It is then offered in that user's profile, not in the menu. */
  readonly isOnOthers?: boolean;
  readonly isConfirmed?: boolean;
  run(run: Run, context: Context): Answer | Promise<Answer>;
}

export const isMember = ({ role }: Member) => role === 'member';

export function notice(
  notification: string,
  notificationLevel: NotificationLevelEnum = 'information',
): RunOperationResult {
  return { resultType: 'notification', notificationLevel, notification };
}

/** The requested page of rows, or all rows as a file. */
export function table(
  run: Run,
  columns: readonly ResultColumn[],
  all: readonly ResultRow[],
  more: RunOperationResult = {},
): Reply<unknown> {
  if (run.isExport) {
    const lines = [
      columns.map(({ header }) => header),
      ...all.map((row) => columns.map(({ property = '' }) => row[property])),
    ];
    const content = lines.map((cells) => cells.map(toCsvCell).join(',')).join('\n');
    return download({ name: 'results.csv', contentType: 'text/csv', content });
  }
  const { rows, headers } = cutPage(all, run);
  return json<RunOperationResult>({ resultType: 'resultPage', columns, rows, ...more }, 200, headers);
}

function toCsvCell(value: unknown): string {
  const plain = typeof value === 'object' && value !== null && 'amount' in value ? value.amount : value;
  return `"${String(plain ?? '').replace(/"/g, '""')}"`;
}
