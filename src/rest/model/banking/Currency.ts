import type { Entity } from '@/rest/model/common/Entity';

export interface Currency extends Entity {
  readonly symbol?: string;
  readonly prefix?: string;
  readonly suffix?: string;
  readonly decimalDigits?: number;
  /** Without this pattern the transactions have no numbers. */
  readonly transactionNumberPattern?: string;
}
