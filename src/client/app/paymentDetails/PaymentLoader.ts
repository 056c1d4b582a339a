import { openSite } from '@/client/ui/openSite';
import type { Page } from '@/client/ui/Page';
import { nullIfNotFound } from '@/client/utils/errorQueries';
import { shell } from '@/client/utils/shell';
import type { Turn } from '@/client/utils/Turn';
import { message } from '@/client/utils/text/TranslationHelper';
import { TicketsApi } from '@/rest/api/banking/TicketsApi';
import { TransactionsApi } from '@/rest/api/banking/TransactionsApi';
import { TransfersApi } from '@/rest/api/banking/TransfersApi';
import type { Transaction } from '@/rest/model/banking/Transaction';
import { TransactionKind } from '@/rest/model/enums';
import { PageNotAvailableException } from '@/rest/model/errors/exceptions';
import { isBlank } from '@/utils/MobileUtils';
import { isWebAddress } from '@/utils/webAddress';
import type { LoadedPayment } from './ShownPayment';

type Reader = Pick<Turn, 'load'>;

/** Fetches the transaction, transfer or ticket that a page's parameters name. */
export class PaymentLoader {
  constructor(private readonly page: Page) {}

  /** @param reader the page when it opens; only then, a ticket's payer is sent back to the web shop */
  async load(reader: Reader = this.page): Promise<LoadedPayment> {
    const { anchor, parameters } = this.page;
    const hasId = !isBlank(parameters.getString('id'));
    const key = parameters.getString(hasId ? 'id' : 'ticket') ?? '';
    if (isBlank(key)) throw new PageNotAvailableException('The page was opened without a payment');
    if (anchor === 'TRANSFER_DETAILS') {
      const transfer = await reader.load(TransfersApi.viewTransfer, { key });
      return { transaction: transfer.transaction, transfer };
    }
    const isTicket = !hasId || parameters.getEnum('kind', TransactionKind) === TransactionKind.TICKET;
    const transaction = await (isTicket
      ? this.loadTicket(key, reader)
      : reader.load(TransactionsApi.viewTransaction, { key }));
    return { transaction, transfer: transaction.transfer };
  }

  /** Loads a ticket. A paid ticket is replaced by its payment, unless the page was opened before the payment. */
  private async loadTicket(key: string, reader: Reader): Promise<Transaction> {
    const ticket = await reader.load(TicketsApi.viewTicket, { ticket: key });
    const isOpening = reader === this.page;
    if (!ticket.transaction) {
      if (isOpening) this.returnToShop(ticket);
      return ticket;
    }
    if (this.page.parameters.getBoolean('isTicket')) return ticket;
    const { id } = ticket.transaction;
    const payment = id
      ? await reader.load(TransactionsApi.viewTransaction, { key: id }).catch(nullIfNotFound)
      : null;
    if (isOpening && !this.page.entry.successUrlHandled && !isBlank(ticket.successUrl)) {
      this.page.entry.successUrlHandled = true;
      shell().notices.deferToNextPage().showInfo(message('PAYMENTS.processedPayment'));
    }
    return payment ?? ticket;
  }

  /** Opens the shop's page only once: a reload must not send the user there again. */
  private returnToShop({ successUrl = '' }: Transaction): void {
    const address = successUrl.trim();
    if (this.page.entry.successUrlHandled || !isWebAddress(address)) return;
    openSite(address, () => {
      this.page.entry.successUrlHandled = true;
    });
  }
}
