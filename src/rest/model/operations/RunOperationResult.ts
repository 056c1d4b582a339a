import type { NotificationLevelEnum, OperationResultTypeEnum } from '@/rest/model/enums';

/** What came of running a custom operation. */
export interface RunOperationResult {
  readonly resultType?: OperationResultTypeEnum;
  readonly notification?: string;
  readonly notificationLevel?: NotificationLevelEnum;
  readonly url?: string;
  /** The operation to whose page the user returns. */
  readonly backTo?: { readonly id?: string };
  /** The user returns to where the first of the operations was started. */
  readonly backToRoot?: boolean;
  /** The page that he returns to is made anew. */
  readonly reRun?: boolean;
}
