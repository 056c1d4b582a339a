import type { Feature } from './Feature';
import { access } from './features/access';
import { banking } from './features/banking';
import { cards } from './features/cards';
import { confirmation } from './features/confirmation';
import { devices } from './features/devices';
import { documents } from './features/documents';
import { home } from './features/home';
import { maps } from './features/maps';
import { marketplace } from './features/marketplace';
import { media } from './features/media';
import { messaging } from './features/messaging';
import { operations } from './features/operations';
import { outsideSite } from './features/outside';
import { payments } from './features/payments';
import { pos } from './features/pos';
import { profile } from './features/profile';
import { records } from './features/records';
import { references } from './features/references';
import { registration } from './features/registration';
import { settings } from './features/settings';
import { startUp } from './features/startUp';
import { transactions } from './features/transactions';
import { users } from './features/users';
import { vouchers } from './features/vouchers';
import { webshop } from './features/webshop';
import { wizards } from './features/wizards';

// biome-ignore format: one line for each feature
export const FEATURES: readonly Feature[] = [
  startUp,
  access,
  banking,
  confirmation,
  maps,
  devices,
  documents,
  home,
  marketplace,
  webshop,
  media,
  messaging,
  operations,
  outsideSite,
  transactions,
  payments,
  cards,
  pos,
  references,
  records,
  settings,
  users,
  vouchers,
  profile,
  registration,
  wizards,
];
