import { Parameters } from '@/client/model/Parameters';
import { askPatiently } from '@/client/utils/askPatiently';
import {
  type EventSourceHandlerRegistration,
  PushNotifications,
} from '@/client/utils/push/PushNotifications';
import { shell } from '@/client/utils/shell';
import { Actor } from '@/client/utils/store/Actor';
import { TicketsApi } from '@/rest/api/banking/TicketsApi';
import type { Transaction } from '@/rest/model/banking/Transaction';
import { PushNotificationEventKind, TicketStatusEnum } from '@/rest/model/enums';
import { getTicketOutcome, isLiveTicket } from './outcomes';
import { ShownPayment } from './ShownPayment';

/** After a sleep or a lost connection, the server is asked only for this many tickets. For the others, events are enough. */
const NEWEST = 3;

/** Who has shown a ticket that can still be paid, by its number. The newest is the last. */
const left = new Map<string, Actor>();
let registrations: readonly EventSourceHandlerRegistration[] = [];

/** Tells the user when somebody pays a ticket whose code is no longer on screen, such as one that was replaced. */
export function awaitLeftTicket(ticket: Transaction): void {
  const { ticketNumber = '' } = ticket;
  left.delete(ticketNumber);
  left.set(ticketNumber, Actor.current);
  // The channel may have been closed and opened anew since the last ticket.
  for (const registration of registrations) registration.removeHandler();
  registrations = [
    PushNotifications.addHandler(PushNotificationEventKind.TICKET, tell),
    PushNotifications.addCatchUpHandler(({ isRoutine }) => isRoutine || askForNewest(NEWEST)),
  ];
  // Perhaps it has just been paid, and the page that was left had no time to show it.
  if (isLiveTicket(ticket)) askForNewest(1);
  else tell(ticket);
}

export const endLeftTicket = (number: string) => left.delete(number);

/** A logout leaves the page, too: then a guest was the last to see the ticket. */
const isOwn = (ticket: string) => left.get(ticket)?.kind !== 'guest' && left.get(ticket)?.isHere();

function askForNewest(count: number): void {
  const own = [...left.keys()].filter(isOwn);
  for (const ticket of own.slice(-count)) {
    void askPatiently({ wait: (answer) => answer }, () => TicketsApi.viewTicket({ ticket })).then(tell);
  }
}

/** The event and the answer to a question may both tell of the payment: only the first counts. */
function tell(ticket: Transaction | null): void {
  const number = ticket?.ticketNumber ?? '';
  if (!ticket || !isOwn(number) || isLiveTicket(ticket)) return;
  left.delete(number);
  if (ticket.ticketStatus !== TicketStatusEnum.PROCESSED) return;
  const opening = { anchor: 'PAYMENT_DETAILS', parameters: new Parameters() } as const;
  const name = new ShownPayment(opening, { transaction: ticket }).getName();
  shell().notices.showLasting(`${name}: ${getTicketOutcome(ticket).text}`, true);
}
