/*
 * Describes a receipt as data: header, title and footer are single parts, and the items between
 * them are parts with a label.
 */
import type { ReceiptPartAlignEnum, ReceiptPartSizeEnum, ReceiptPartStyleEnum } from '@/rest/model/enums';

export interface ReceiptPart {
  readonly text?: string;
  readonly align?: ReceiptPartAlignEnum;
  readonly style?: ReceiptPartStyleEnum;
  readonly width?: ReceiptPartSizeEnum;
  readonly height?: ReceiptPartSizeEnum;
  readonly lineBefore?: boolean;
  readonly lineAfter?: boolean;
}

/**
 * An item is itself a part, so `style` comes from there, while `labelStyle` lets the label differ
 * from it.
 */
export interface ReceiptItem extends ReceiptPart {
  readonly label?: string;
  readonly labelStyle?: ReceiptPartStyleEnum;
}

/** A receipt of which the server describes every line. */
export interface Receipt {
  readonly timestamp?: string;
  readonly header?: ReceiptPart;
  readonly title?: ReceiptPart;
  readonly items?: readonly ReceiptItem[];
  readonly footer?: ReceiptPart;
  readonly labelSuffix?: string;
  readonly autoPrint?: boolean;
}
