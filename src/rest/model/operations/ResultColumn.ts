import type { RunOperationResultColumnTypeEnum } from '@/rest/model/enums';

/** A column in the result of a custom operation. */
export interface ResultColumn {
  readonly header?: string;
  /** The name of the row's property that the column shows. */
  readonly property?: string;
  /** The width as in a style sheet, such as "30%". */
  readonly width?: string;
  readonly type?: RunOperationResultColumnTypeEnum;
  /** For numbers; -1 shows them as they were sent. */
  readonly decimalDigits?: number;
}
