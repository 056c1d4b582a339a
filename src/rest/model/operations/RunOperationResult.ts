import type { NotificationLevelEnum, OperationResultTypeEnum } from '@/rest/model/enums';
import type { OperationActions } from './CustomOperation';
import type { Receipt } from './Receipt';
import type { ResultColumn } from './ResultColumn';

export interface ResultRow {
  readonly $actionDisabled?: boolean;
  readonly [property: string]: unknown;
}

/** What came of running a custom operation. */
export interface RunOperationResult extends OperationActions {
  readonly resultType?: OperationResultTypeEnum;
  readonly notification?: string;
  readonly notificationLevel?: NotificationLevelEnum;
  readonly url?: string;
  /** Plain text or markup, by the type. */
  readonly content?: string;
  readonly columns?: readonly ResultColumn[];
  readonly rows?: readonly ResultRow[];
  readonly receipt?: Receipt;
  readonly title?: string;
  /** The operation to whose page the user returns. */
  readonly backTo?: { readonly id?: string };
  /** The user returns to where the first of the operations was started. */
  readonly backToRoot?: boolean;
  /** The page that he returns to is made anew. */
  readonly reRun?: boolean;
}
