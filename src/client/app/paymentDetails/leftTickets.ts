import { Parameters } from '@/client/model/Parameters';
import { getLayout } from '@/client/ui/MainLayout';
import { showNews } from '@/client/ui/notices/showNews';
import { askPatiently } from '@/client/utils/askPatiently';
import { PushNotifications } from '@/client/utils/push/PushNotifications';
import { TicketsApi } from '@/rest/api/banking/TicketsApi';
import type { Transaction } from '@/rest/model/banking/Transaction';
import { PushNotificationEventKind, TicketStatusEnum } from '@/rest/model/enums';
import { getTicketOutcome, isLiveTicket } from './outcomes';
import { ShownPayment } from './ShownPayment';

/** Ends the waiting for each ticket that this phone has shown, and that can still be paid. */
const endings = new Map<string, () => void>();

/** Tells the user when somebody pays a ticket whose code is no longer on screen, such as one that was replaced. */
export function awaitLeftTicket({ ticketNumber: number = '' }: Transaction): void {
  endLeftTicket(number);
  const tell = (ticket: Transaction | null) => {
    if (ticket?.ticketNumber !== number || isLiveTicket(ticket)) return;
    endLeftTicket(number);
    if (ticket.ticketStatus !== TicketStatusEnum.PROCESSED) return;
    const opening = { anchor: 'PAYMENT_DETAILS', parameters: new Parameters() } as const;
    const name = new ShownPayment(opening, { transaction: ticket }).getName();
    const news = `${name}: ${getTicketOutcome(ticket).text}`;
    getLayout().sending.afterwards(() => showNews(news), true);
  };
  const ask = () => TicketsApi.viewTicket({ ticket: number });
  const registrations = [
    PushNotifications.addHandler(PushNotificationEventKind.TICKET, tell),
    // Events that came while the application was in the background are lost.
    PushNotifications.addCatchUpHandler(
      () => void askPatiently({ wait: (answer) => answer }, ask).then(tell),
    ),
  ];
  endings.set(number, () => {
    for (const registration of registrations) registration.removeHandler();
  });
}

export function endLeftTicket(number: string): void {
  endings.get(number)?.();
  endings.delete(number);
}
