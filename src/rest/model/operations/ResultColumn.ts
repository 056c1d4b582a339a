import type { RunOperationResultColumnTypeEnum } from '@/rest/model/enums';

/** A column in the result of a custom operation. */
export interface ResultColumn {
  readonly header?: string;
  /** The member of a row that it shows. */
  readonly property?: string;
  /** As in a style. */
  readonly width?: string;
  readonly type?: RunOperationResultColumnTypeEnum;
  /** Of numbers; -1 shows them as they come. */
  readonly decimalDigits?: number;
}
