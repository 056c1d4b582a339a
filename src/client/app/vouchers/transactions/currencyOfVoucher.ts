import { HandOver } from '@/client/model/HandOver';
import type { Currency } from '@/rest/model/banking/Currency';

/** For the list of a voucher's transactions, because these don't include their currency. */
export const currencyOfVoucher = new HandOver<{ readonly id: string; readonly currency?: Currency }>();
