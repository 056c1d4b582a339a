/*
 * Loads the ticket pages' modules on demand, by page name.
 */
import type { FeaturePages } from '@/client/ui/pageFactory';

export const ticketsPages: FeaturePages = {
  CREATE_TICKET: () => import('./CreateTicketPage'),
  TICKETS: () => import('./TicketsSearchPage'),
};
