import { Icon } from '@/client/model/Icon';
import { CompatibilityHelper } from '@/client/utils/compatibility/CompatibilityHelper';
import { formatter } from '@/client/utils/format/MobileFormatter';
import { formatDay, formatMoment } from '@/client/utils/format/serverDates';
import { Configuration } from '@/client/utils/store/Configuration';
import {
  ExternalPaymentStatusEnumTranslationHandler,
  InstallmentStatusEnumTranslationHandler,
  PaymentRequestStatusEnumTranslationHandler,
  TicketStatusEnumTranslationHandler,
  TransactionAuthorizationStatusEnumTranslationHandler,
} from '@/client/utils/text/bankingTranslationHandlers';
import { message } from '@/client/utils/text/TranslationHelper';
import { element } from '@/client/widgets/core/element';
import { createAmount } from '@/client/widgets/display/createAmount';
import { createStatusChip } from '@/client/widgets/display/status/createStatusChip';
import { pictureOf } from '@/client/widgets/images/createPicture';
import { ListRow } from '@/client/widgets/lists/ListRow';
import type { AccountHistoryEntry } from '@/rest/model/banking/Account';
import type { Currency } from '@/rest/model/banking/Currency';
import type { TransactionStatuses } from '@/rest/model/banking/Transaction';
import type { TransactionResult } from '@/rest/model/banking/TransactionResult';
import type { Entity } from '@/rest/model/common/Entity';
import { type InstallmentStatusEnum, TransactionAuthorizationStatusEnum } from '@/rest/model/enums';
import { JsonHelper } from '@/rest/model/json/JsonHelper';
import type { User } from '@/rest/model/users/User';
import { firstPresent, isBlank } from '@/utils/MobileUtils';
import { findCurrency } from './findCurrency';

export interface TransEntry extends TransactionStatuses {
  readonly user?: User | null;
  /** The other party's name, as the server sends it. */
  readonly relatedName?: string;
  /** What the payer typed to name a recipient who isn't a member yet, such as an e-mail address. */
  readonly toPrincipalValue?: string;
  /** The type of the other account or of the payment: its name is shown when nothing else names the other party. */
  readonly type?: Entity;
  readonly date?: string;
  readonly isDateOnly?: boolean;
  readonly description?: string;
  readonly amount?: string;
  readonly currency?: Currency | null;
  readonly installmentStatus?: InstallmentStatusEnum;
  readonly infoLines?: readonly string[];
}

/** How a payment of any kind ends if its money doesn't move. */
const UNPAID = ['canceled', 'denied', 'expired', 'failed'];

/** The row of a payment: received, sent, or still due. */
export class TransEntryRow extends ListRow {
  constructor(entry: TransEntry) {
    super({
      picture: pictureOf(
        entry.user,
        entry.user || !isBlank(entry.toPrincipalValue) ? Icon.USER : Icon.SYSTEM_PAYMENT,
      ),
      title: getName(entry),
      sub: entry.isDateOnly ? formatDay(entry.date) : formatMoment(entry.date),
      lines: [createStatusLine(entry), ...(entry.infoLines ?? [])],
      description: entry.description,
      figure: createAmount(entry.currency, JsonHelper.getBigDecimal(entry, 'amount'), 'movement'),
      caption:
        entry.authorizationStatus !== TransactionAuthorizationStatusEnum.AUTHORIZED &&
        createStatusChip(TransactionAuthorizationStatusEnumTranslationHandler, entry.authorizationStatus),
    });
    this.setDependentStyle('unpaid', isUnpaid(entry));
  }

  static ofHistoryEntry(entry: AccountHistoryEntry, currency: Currency | undefined): TransEntryRow {
    const { relatedAccount, relatedName, date, description, amount } = entry;
    const { user, type } = relatedAccount ?? {};
    return new TransEntryRow({ user, type, relatedName, date, description, amount, currency });
  }

  /** @param currency when absent, the transaction's currency is looked up among the user's own accounts */
  static ofTransaction(transaction: TransactionResult, currency?: Currency): TransEntryRow {
    return new TransEntryRow({
      ...transaction,
      user: CompatibilityHelper.getRelatedUser(transaction),
      currency: currency ?? findCurrency(Configuration.accounts, transaction.currency),
    });
  }
}

/** Whether no money has moved, and none will. */
function isUnpaid(entry: TransEntry): boolean {
  return [
    entry.authorizationStatus,
    entry.ticketStatus,
    entry.externalPaymentStatus,
    entry.paymentRequestStatus,
    entry.installmentStatus,
  ].some((status) => status && UNPAID.includes(status));
}

function getName({ relatedName, user, toPrincipalValue, type }: TransEntry): string {
  if (user) return firstPresent(relatedName, formatter().formatDisplayName(user));
  return firstPresent(relatedName, toPrincipalValue, type?.name, message('GENERAL.system'));
}

function createStatusLine(entry: TransEntry): HTMLElement | null {
  const ticket = createStatusChip(TicketStatusEnumTranslationHandler, entry.ticketStatus);
  const chip =
    ticket ??
    createStatusChip(ExternalPaymentStatusEnumTranslationHandler, entry.externalPaymentStatus) ??
    // Without its status, a denied payment request would look like money received.
    createStatusChip(PaymentRequestStatusEnumTranslationHandler, entry.paymentRequestStatus) ??
    createStatusChip(InstallmentStatusEnumTranslationHandler, entry.installmentStatus);
  if (!chip) return null;
  const line = element('span', 'emphasis', `${message(ticket ? 'TICKETS.status' : 'PAYMENTS.status')}: `);
  line.append(chip);
  return line;
}
