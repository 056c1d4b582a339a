import type { Feature } from '../../Feature';
import { accessClients } from './accessClients';
import { newTickets } from './newTickets';
import { receiving } from './receiving';

/** What a shop does at its counter. */
export const pos: Feature = (bank, routes) => {
  accessClients(bank, routes);
  receiving(bank, routes);
  newTickets(bank, routes);
};
