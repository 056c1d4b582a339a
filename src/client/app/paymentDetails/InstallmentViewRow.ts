/*
 * Turns one installment into a list row with its number, due date, status and amount, plus buttons
 * for processing and settling it. The row changes nothing itself: a tap passes the installment to
 * the InstallmentCommands it was given. Which buttons appear depends on the permissions that come
 * with the installment, not on its status.
 */
import { Icon } from '@/client/model/Icon';
import { formatDay } from '@/client/utils/format/serverDates';
import { InstallmentStatusEnumTranslationHandler } from '@/client/utils/text/bankingTranslationHandlers';
import { message } from '@/client/utils/text/TranslationHelper';
import { createAmount } from '@/client/widgets/display/createAmount';
import { createStatusChip } from '@/client/widgets/display/status/createStatusChip';
import { ListRow } from '@/client/widgets/lists/ListRow';
import type { Currency } from '@/rest/model/banking/Currency';
import type { Installment } from '@/rest/model/banking/Transaction';
import { JsonHelper } from '@/rest/model/json/JsonHelper';

/**
 * Keeps the row independent of how a change is made. PaymentActions implements this with a
 * question, a credential step and the request.
 */
export interface InstallmentCommands {
  processInstallment(installment: Installment): void;
  settleInstallment(installment: Installment): void;
}

/** An installment, or one payment of a recurring payment, with buttons for what the user may do with it. */
export class InstallmentViewRow extends ListRow {
  constructor(installment: Installment, currency: Currency | undefined, commands: InstallmentCommands) {
    // The number can be missing. The picture then has no text, and the label for settling gets an
    // empty value. A missing permission leaves a falsy entry in the list of actions in place of a
    // button.
    const { number, status, canProcess, canSettle } = installment;
    super({
      picture: { text: number?.toString() },
      title: formatDay(installment.dueDate),
      status: createStatusChip(InstallmentStatusEnumTranslationHandler, status),
      figure: createAmount(currency, JsonHelper.getBigDecimal(installment, 'amount')),
      actions: [
        canProcess && {
          icon: Icon.PLAY,
          label: message('PAYMENTS.processNow'),
          onTap: () => commands.processInstallment(installment),
        },
        canSettle && {
          icon: Icon.CIRCLE_TICK,
          label: message('PAYMENTS.settleInstallmentMessage', number ?? ''),
          onTap: () => commands.settleInstallment(installment),
        },
      ],
    });
  }
}
