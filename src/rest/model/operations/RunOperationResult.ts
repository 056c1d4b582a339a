import type { NotificationLevelEnum, OperationResultTypeEnum } from '@/rest/model/enums';

/** What came of running a custom operation. */
export interface RunOperationResult {
  readonly resultType?: OperationResultTypeEnum;
  readonly notification?: string;
  readonly notificationLevel?: NotificationLevelEnum;
}
