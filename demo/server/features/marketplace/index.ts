import type { Feature } from '../../Feature';
import { fillMarket } from './firstData';

export const marketplace: Feature = (bank) => {
  fillMarket(bank);
};
