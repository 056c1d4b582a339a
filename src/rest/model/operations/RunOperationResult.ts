import type { NotificationLevelEnum, OperationResultTypeEnum } from '@/rest/model/enums';
import type { OperationActions } from './CustomOperation';
import type { Receipt } from './Receipt';
import type { ResultColumn } from './ResultColumn';

export interface ResultRow {
  readonly $actionDisabled?: boolean;
  readonly [property: string]: unknown;
}

/** The result of running a custom operation. */
export interface RunOperationResult extends OperationActions {
  readonly resultType?: OperationResultTypeEnum;
  readonly notification?: string;
  readonly notificationLevel?: NotificationLevelEnum;
  readonly url?: string;
  /** Plain text or HTML, depending on `resultType`. */
  readonly content?: string;
  readonly columns?: readonly ResultColumn[];
  readonly rows?: readonly ResultRow[];
  readonly receipt?: Receipt;
  readonly title?: string;
  /** The operation to whose page the user returns. */
  readonly backTo?: { readonly id?: string };
  /** Whether the user returns to the page from which the first of several operations was started. */
  readonly backToRoot?: boolean;
  /** Whether the page to which the user returns is built again. */
  readonly reRun?: boolean;
}
