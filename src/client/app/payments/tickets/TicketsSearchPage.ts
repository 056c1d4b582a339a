/*
 * Lists tickets and opens the one that is tapped. `createSearch` loads the shared transaction
 * search for tickets, with filters preset, and attaches the click handler before it returns the
 * search. Which details page opens depends on whether the ticket is still unpaid.
 */
import { loadTransactionSearch } from '@/client/app/banking/searches/loadTransactionSearch';
import { TransactionDataList } from '@/client/app/banking/searches/TransactionDataList';
import { type Search, SearchPage } from '@/client/ui/frames/SearchPage';
import { Configuration } from '@/client/utils/store/Configuration';
import { onlyOpens } from '@/client/widgets/core/opens';
import type { TransactionResult } from '@/rest/model/banking/TransactionResult';
import { TicketStatusEnum, TransactionKind } from '@/rest/model/enums';

/**
 * Serves both as the preset filter and as the test in `openTicket`, so a change here affects both.
 */
const UNPAID: readonly TicketStatusEnum[] = [TicketStatusEnum.APPROVED, TicketStatusEnum.OPEN];

/** The user's tickets; at a point of sale only those that were created there. */
export class TicketsSearchPage extends SearchPage<TransactionResult> {
  protected override readonly title = 'TICKETS.searchHeading';
  protected override readonly bounces = true;
  protected override readonly keptFor = ['TRANSACTION_DETAILS', 'PAYMENT_DETAILS'] as const;

  protected override async createSearch(): Promise<Search<TransactionResult>> {
    // False away from a point of sale; spreading false into the preset adds no filter.
    const madeHere = Configuration.isPosMode() && {
      accessClients: [Configuration.getAccessClientId()],
      includeGeneratedByAccessClient: true,
    };
    const search = await loadTransactionSearch(this, TransactionKind.TICKET, {
      preset: { ...madeHere, ticketStatuses: [...UNPAID] },
    });
    search.list.setRowClickHandler(onlyOpens((ticket) => this.openTicket(ticket)));
    return search;
  }

  private openTicket(ticket: TransactionResult): void {
    // An `OPEN` ticket goes to the payment details. One with another status, or with none, opens
    // as an ordinary transaction.
    if (UNPAID.some((status) => status === ticket.ticketStatus)) {
      this.navigation.open('PAYMENT_DETAILS', { ticket: ticket.id, isTicket: true });
    } else {
      TransactionDataList.openDetails(ticket);
    }
  }
}
