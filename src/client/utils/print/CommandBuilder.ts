/*
 * Turns a payment, or a receipt that the server has laid out, into printer commands.
 * `addPaymentReceipt` chooses the rows itself: `describe` pairs labels with values, then the
 * custom values and the description follow. `addReceipt` prints the parts it is given. Both write
 * through the methods inherited from `LineBuilder`. Alignment, style and size are state that stays
 * in force until changed, so the title and the footer reset them after their text, while
 * `addReceiptPart` leaves them set.
 */
import { DateHelper } from '@/client/utils/format/DateHelper';
import { formatter } from '@/client/utils/format/MobileFormatter';
import { formatDay } from '@/client/utils/format/serverDates';
import { Configuration } from '@/client/utils/store/Configuration';
import { TransactionAuthorizationStatusEnumTranslationHandler } from '@/client/utils/text/bankingTranslationHandlers';
import type { PlainKey } from '@/client/utils/text/KeyArguments';
import { getStatusLine, getTicketStatusText } from '@/client/utils/text/paymentStatusTexts';
import { message } from '@/client/utils/text/TranslationHelper';
import type { Transaction } from '@/rest/model/banking/Transaction';
import type { CustomFieldValue } from '@/rest/model/common/CustomField';
import {
  CustomFieldTypeEnum,
  ReceiptPartSizeEnum,
  type ReceiptPartStyleEnum,
  type TransactionKind,
} from '@/rest/model/enums';
import { JsonHelper } from '@/rest/model/json/JsonHelper';
import type { Receipt, ReceiptItem, ReceiptPart } from '@/rest/model/operations/Receipt';
import type { Maybe } from '@/utils/Maybe';
import { firstPresent, isBlank, isPositive, isTrue, split } from '@/utils/MobileUtils';
import { FontSize, FontStyle, TextAlignType } from './escPos';
import { LineBuilder } from './LineBuilder';

const TITLES: Readonly<Partial<Record<TransactionKind, PlainKey>>> = {
  paymentRequest: 'PAYMENTS.print.receipt.title.PAYMENT_REQUEST',
  ticket: 'PAYMENTS.print.receipt.title.TICKET',
};

/**
 * Typed as `unknown[]` so that `includes` accepts a field without a type.
 */
const LONG_TEXTS: readonly unknown[] = [CustomFieldTypeEnum.RICH_TEXT, CustomFieldTypeEnum.TEXT];
const LISTS: readonly unknown[] = [
  CustomFieldTypeEnum.MULTI_SELECTION,
  CustomFieldTypeEnum.IMAGE,
  CustomFieldTypeEnum.FILE,
];

export interface PrintedPayment extends Transaction {
  /** Nothing has been paid yet, or nothing ever will: the paper must not look like a receipt. */
  readonly isUnpaid?: boolean;
  /** The date is only that of the submission: the money has moved later, or not yet. */
  readonly isProcessedLater?: boolean;
}

/** The empty lines that move the last text past the edge at which the paper is torn off. */
const FEED = 3;

/** Builds the printer commands for one receipt. */
export class CommandBuilder extends LineBuilder {
  private readonly format = formatter();

  /**
   * The rows keep a fixed order, and one whose value is absent leaves no line. Without a
   * transaction nothing is added, not even the feed.
   */
  addPaymentReceipt(transaction: Maybe<PrintedPayment>): this {
    if (!transaction) return this;
    const { kind, isUnpaid } = transaction;
    // A kind without an entry in `TITLES` gets the title of a payment. `isUnpaid` overrides the
    // title of any kind.
    const title = (kind && TITLES[kind]) || 'PAYMENTS.print.receipt.title.PAYMENT';
    this.addDateLine();
    this.addTitle(isUnpaid ? 'PAYMENTS.detailsHeading' : title);
    this.addEmptyLines(1);
    for (const [key, value] of this.describe(transaction)) this.addTranslatedLabelValue(key, value);
    for (const value of transaction.customValues ?? []) this.addCustomValue(value);
    this.addEmptyLines(1).addLabelValueBelow(message('PAYMENTS.description'), transaction.description);
    return this.addEmptyLines(2).addFooter(getFooterText()).addEmptyLines(FEED);
  }

  /** Adds a receipt whose texts and layout the server defines. */
  addReceipt(receipt: Maybe<Receipt>): this {
    if (!receipt) return this;
    const { header, title, items, footer, labelSuffix } = receipt;
    // The timestamp only decides whether there is a date line: the line itself shows the time of
    // printing.
    if (JsonHelper.getDateTime(receipt, 'timestamp')) this.addDateLine();
    for (const part of [header, title]) {
      if (part) this.addReceiptPart(part).addEmptyLines(1);
    }
    for (const item of items ?? []) {
      // The item is passed twice: as the part with its text and lines, and as the source of the
      // label and its style.
      if (item) this.addReceiptPart(item, item, labelSuffix);
    }
    if (footer) this.addEmptyLines(1).addReceiptPart(footer);
    return this.addEmptyLines(FEED);
  }

  /**
   * Returns the rows in printing order. The label for the authorization status occurs twice, with
   * the payment's own status and with that of a ticket.
   */
  private describe(transaction: PrintedPayment): (readonly [PlainKey, Maybe<string>])[] {
    const { format } = this;
    const { authorizationStatus, transactionNumber, installments, isProcessedLater } = transaction;
    const status = getStatusLine(transaction);
    // Drops the sign: an amount of -10.43 is printed as 10.43.
    const amountOf = (member: 'amount' | 'dueAmount') => {
      const amount = JsonHelper.getBigDecimal(transaction, member)?.abs();
      return format.formatCurrencyAmount(transaction.currency, amount);
    };
    const dateOf = (member: 'date' | 'expirationDate') =>
      format.formatDateTime(JsonHelper.getDateTime(transaction, member));
    const isDue = isPositive(JsonHelper.getBigDecimal(transaction, 'dueAmount'));
    // A recipient that `nameParty` can't name is shown by `toPrincipalValue`. A due amount of zero
    // gets no row, and a due date appears only if there is exactly one installment.
    return [
      ['PAYMENTS.print.from', this.nameParty(transaction, 'from')],
      ['PAYMENTS.to', this.nameParty(transaction, 'to') || transaction.toPrincipalValue],
      ['PAYMENTS.performedBy', format.formatDisplayName(transaction.by)],
      ['PAYMENTS.receivedBy', format.formatDisplayName(transaction.receivedBy)],
      [
        'PAYMENTS.authStatus',
        TransactionAuthorizationStatusEnumTranslationHandler.translate(authorizationStatus),
      ],
      ['PAYMENTS.print.awaitingAuthorizationBy', format.formatAwaitingAuthorization(transaction)],
      [status.label, status.text],
      ['PAYMENTS.authStatus', getTicketStatusText(transaction)],
      ['PAYMENTS.amount', amountOf('amount')],
      ['PAYMENTS.dueAmount', isDue ? amountOf('dueAmount') : null],
      ['PAYMENTS.dueDate', installments?.length === 1 ? formatDay(installments[0]?.dueDate) : null],
      [isProcessedLater ? 'PAYMENTS.submissionDate' : 'PAYMENTS.date', dateOf('date')],
      ['PAYMENTS.print.expirationDate', dateOf('expirationDate')],
      ['PAYMENTS.transactionNumber', transactionNumber],
    ];
  }

  /** Names the accounts, and not their owner, if the payment is between accounts of the same user. */
  private nameParty(payment: PrintedPayment, side: 'from' | 'to'): string {
    const { from, to } = payment;
    const account = payment[side];
    const name = payment[`${side}Name`];
    // Accounts without a user have no id. Without the first check, two of them would count as the
    // same user, because undefined equals undefined.
    const isSelf = from?.user?.id !== undefined && from.user.id === to?.user?.id;
    if (account && isSelf) return this.format.formatAccount(account);
    // A name that came with the payment takes precedence over the account's owner.
    return firstPresent(name, this.format.formatAccountOwner(account));
  }

  private addTranslatedLabelValue(key: PlainKey, value: Maybe<string>): void {
    this.addLabelValueFitted(message(key), value);
  }

  private addCustomValue(value: CustomFieldValue): void {
    const { name, type } = value.field ?? {};
    const text = this.format.formatCustomFieldValue(value, true);
    if (LONG_TEXTS.includes(type)) {
      this.addLabelValueBelow(name, text);
      return;
    }
    // `Fig, Pear` becomes two lines: `Fig` beside the label, and `Pear` below it at the right
    // edge. The text of a type that isn't in `LISTS` is kept whole, even if it contains a comma.
    const [first, ...others] = LISTS.includes(type) ? split(text, ', ') : [text];
    this.addLabelValueFitted(name, first);
    for (const other of others) this.addLeftRight('', other);
  }

  /** A part with a label is printed in the text size of the part before it: its own size is ignored. */
  private addReceiptPart(part: ReceiptPart, { label, labelStyle }: ReceiptItem = {}, suffix?: string): this {
    const valueStyle = toFontStyle(part.style);
    if (isTrue(part.lineBefore)) this.addSeparator();
    // A blank text leaves an empty line, and its label isn't printed.
    if (isBlank(part.text)) {
      this.addEmptyLines(1);
    } else if (isBlank(label)) {
      // `setLook` runs before `wrapText` is evaluated, so the text is wrapped for the new size:
      // with double width, fewer characters fit on a line.
      this.setLook(toAlign(part), valueStyle, toFontSize(part)).addText(this.wrapText(part.text), true);
    } else {
      this.addLabelValueFitted(label, part.text, { suffix, labelStyle: toFontStyle(labelStyle), valueStyle });
    }
    return isTrue(part.lineAfter) ? this.addSeparator() : this;
  }

  /** Adds the date and time of printing. */
  private addDateLine(): void {
    // Reads the clock once, so that the date and the time belong together even around midnight.
    const now = DateHelper.getCurrentDateTime();
    this.addEmptyLines(1)
      .addLeftRight(this.format.formatDate(now), this.format.formatTime(now))
      .addEmptyLines(1);
  }

  private addTitle(key: PlainKey): void {
    this.setLook(TextAlignType.CENTER, FontStyle.EMPHASIZED, FontSize.NORMAL_WIDTH_DOUBLE_HEIGHT);
    // Resets the look so that the rows below are left-aligned and in normal size again.
    this.addText(this.wrapText(message(key)), true).resetLook();
  }

  /**
   * Prints the text between two rules, or a single rule if the text is blank.
   */
  private addFooter(text: Maybe<string>): this {
    this.addSeparator();
    if (isBlank(text)) return this;
    // Sets no size, as `addTitle` has already gone back to the normal one.
    this.setAlign(TextAlignType.CENTER).setStyle(FontStyle.EMPHASIZED);
    // The look is reset before the second rule, so that it is drawn as plainly as the first.
    return this.addText(this.wrapText(text), true).resetLook().addSeparator();
  }

  private setLook(align: TextAlignType, style: FontStyle, size: FontSize): this {
    return this.setAlign(align).setStyle(style).setSize(size);
  }

  private resetLook(): this {
    return this.setLook(TextAlignType.LEFT, FontStyle.NORMAL, FontSize.NORMAL);
  }
}

/**
 * A custom footer that is empty stays empty: the default text is used only if the custom footer
 * isn't turned on.
 */
function getFooterText(): Maybe<string> {
  const { customFooter, footer } = Configuration.getUserPrintSettings();
  return isTrue(customFooter) ? footer : message('CONFIGURATION.print.defaultFooter');
}

/**
 * An absent or unknown alignment means left.
 */
function toAlign({ align }: ReceiptPart): TextAlignType {
  if (align === 'center') return TextAlignType.CENTER;
  return align === 'right' ? TextAlignType.RIGHT : TextAlignType.LEFT;
}

function toFontStyle(style: Maybe<ReceiptPartStyleEnum>): FontStyle {
  if (style === 'bold') return FontStyle.EMPHASIZED;
  return style === 'underline' ? FontStyle.UNDERLINE : FontStyle.NORMAL;
}

/** Uses a size only if both its width and its height are given. */
function toFontSize({ width, height }: ReceiptPart): FontSize {
  const { NORMAL, DOUBLE } = ReceiptPartSizeEnum;
  // For example, a part with `width: 'double'` and no height matches none of these cases and is
  // printed in normal size.
  if (width === NORMAL && height === DOUBLE) return FontSize.NORMAL_WIDTH_DOUBLE_HEIGHT;
  if (width === DOUBLE && height === NORMAL) return FontSize.DOUBLE_WIDTH_NORMAL_HEIGHT;
  return width === DOUBLE && height === DOUBLE ? FontSize.DOUBLE_WIDTH_DOUBLE_HEIGHT : FontSize.NORMAL;
}
