import type { PasswordInput } from '@/rest/model/access/PasswordInput';
import type { CustomFieldValue } from '@/rest/model/common/CustomField';
import type { CustomValues } from '@/rest/model/common/CustomValues';
import type { Entity } from '@/rest/model/common/Entity';
import type { PaymentSchedulingEnum, TicketStatusEnum } from '@/rest/model/enums';
import type { TimeInterval } from '@/rest/model/json/ranges';
import type { User } from '@/rest/model/users/User';
import type { Account } from './Account';
import type { Currency } from './Currency';
import type { Transaction, TransferType } from './Transaction';

export interface FeePreview {
  readonly fee?: Entity;
  readonly amount?: string;
  readonly currency?: Currency;
}

export interface InstallmentPreview {
  readonly number?: number;
  readonly dueDate?: string;
  readonly mainAmount?: string;
  readonly fees?: readonly FeePreview[];
}

/** Sent back to the server as it came, including properties that aren't listed here. */
export interface PreviewedPayment {
  readonly subject?: string;
  readonly type?: string;
  readonly amount?: string;
  readonly description?: string;
  readonly customValues?: CustomValues;
  readonly scheduling?: PaymentSchedulingEnum;
  readonly firstInstallmentDate?: string;
  readonly installmentsCount?: number;
  readonly firstOccurrenceDate?: string;
  readonly occurrencesCount?: number;
  readonly occurrenceInterval?: TimeInterval;
  /** `fromName` is shown in place of the payer's own name, and `toName` in place of the receiver's. */
  readonly fromName?: string;
  readonly toName?: string;
  readonly toPrincipalType?: string;
  readonly toPrincipalValue?: string;
}

/** A payment as the server would make it. */
export interface PaymentPreview {
  readonly payment?: PreviewedPayment;
  readonly paymentType?: TransferType;
  readonly currency?: Currency;
  readonly fromAccount?: Account;
  readonly toAccount?: Account;
  readonly fromOperator?: User;
  readonly toOperator?: User;
  /** The amount with all fees. */
  readonly totalAmount?: string;
  readonly mainAmount?: string;
  readonly fees?: readonly FeePreview[];
  readonly customValues?: readonly CustomFieldValue[];
  readonly installments?: readonly InstallmentPreview[];
  readonly confirmationPasswordInput?: PasswordInput;
  readonly confirmationMessage?: string;
  readonly skipConfirmation?: boolean;

  // Only sent for payment requests. An absent value means true.
  readonly canSetProcessDate?: boolean;
  readonly canSetComments?: boolean;

  // Rates that servers before 4.17 send
  readonly ARate?: string;
  readonly DRate?: string;
  readonly previousDRate?: string;
  readonly transferDRate?: string;
}

export interface TicketApproval {
  readonly ticketStatus?: TicketStatusEnum;
  /** Absent until the receiver has processed the ticket. */
  readonly transaction?: Transaction;
}
