/*
 * Turns the parameters of a page into one loaded payment. A transfer page loads its transfer,
 * which carries the transaction; other pages load a ticket or a transaction, and a paid ticket
 * usually gives way to the transaction that paid it. On the way, a ticket's success address may be
 * opened or lead to a notice, once per loader, so this holds across reloads just as long as the
 * page keeps the same instance.
 */
import type { Page } from '@/client/ui/Page';
import { isStatus } from '@/client/utils/errorQueries';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { shell } from '@/client/utils/shell';
import { message } from '@/client/utils/text/TranslationHelper';
import { TicketsApi } from '@/rest/api/banking/TicketsApi';
import { TransactionsApi } from '@/rest/api/banking/TransactionsApi';
import { TransfersApi } from '@/rest/api/banking/TransfersApi';
import type { Transaction } from '@/rest/model/banking/Transaction';
import { PageNotAvailableException } from '@/rest/model/errors/exceptions';
import { ResponseHttpStatus } from '@/rest/model/errors/ResponseHttpStatus';
import { isBlank } from '@/utils/MobileUtils';
import type { LoadedPayment } from './ShownPayment';

const WEB_ADDRESS = /^https?:\/\//i;

/** Fetches the transaction, transfer or ticket that a page's parameters name. */
export class PaymentLoader {
  private successUrlHandled = false;

  constructor(private readonly page: Page) {}

  async load(): Promise<LoadedPayment> {
    const { anchor, parameters } = this.page;
    const hasId = !isBlank(parameters.getString('id'));
    // An id wins over a ticket: with id 7 and ticket abc, the key is 7.
    const key = parameters.getString(hasId ? 'id' : 'ticket') ?? '';
    if (isBlank(key)) throw new PageNotAvailableException('The page was opened without a payment');
    if (anchor === 'TRANSFER_DETAILS') {
      const transfer = await this.page.load(TransfersApi.viewTransfer, { key });
      return { transaction: transfer.transaction, transfer };
    }
    // Without an id the key came from the ticket parameter, so it names a ticket whatever the kind
    // says.
    const isTicket = !hasId || parameters.getString('kind') === 'TICKET';
    const transaction = await (isTicket ? this.loadTicket(key) : this.loadTransaction(key));
    return { transaction, transfer: transaction.transfer };
  }

  private loadTransaction(key: string): Promise<Transaction> {
    return this.page.load(TransactionsApi.viewTransaction, { key });
  }

  /** A paid ticket gives way to its payment, except on the page that waited for it to be paid. */
  private async loadTicket(key: string): Promise<Transaction> {
    const ticket = await this.page.load(TicketsApi.viewTicket, { ticket: key });
    if (!ticket.transaction) {
      // Taken before the test, so an address that isn't opened counts as handled too.
      const address = this.takeSuccessUrl(ticket);
      if (WEB_ADDRESS.test(address)) ScriptBridge.openUrl(address);
      return ticket;
    }
    if (this.page.parameters.getBoolean('isTicket')) return ticket;
    // Loaded before the address is taken: if this fails, a later attempt can still show the
    // notice.
    const payment = await this.loadPaymentOf(ticket);
    if (this.takeSuccessUrl(ticket)) {
      shell().notices.deferToNextPage().showInfo(message('PAYMENTS.processedPayment'));
    }
    return payment ?? ticket;
  }

  private async loadPaymentOf({ transaction }: Transaction): Promise<Transaction | null> {
    try {
      // The await keeps a rejection inside this try; a bare promise would bypass the catch.
      return transaction?.id ? await this.loadTransaction(transaction.id) : null;
    } catch (error) {
      // Null makes the caller fall back to the ticket itself.
      if (isStatus(error, ResponseHttpStatus.NOT_FOUND)) return null;
      throw error;
    }
  }

  /** Empty after the first time: a reload mustn't send the user to the shop again. */
  private takeSuccessUrl({ successUrl }: Transaction): string {
    const address = this.successUrlHandled ? '' : (successUrl?.trim() ?? '');
    if (address) this.successUrlHandled = true;
    return address;
  }
}
