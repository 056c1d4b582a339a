import type { NotificationLevelEnum, OperationResultTypeEnum } from './enums';

/** What came of running a custom operation. */
export interface RunOperationResult {
  readonly resultType?: OperationResultTypeEnum;
  readonly notification?: string;
  readonly notificationLevel?: NotificationLevelEnum;
}
