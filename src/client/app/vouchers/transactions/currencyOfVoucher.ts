import { HandOver } from '@/client/model/HandOver';
import type { Currency } from '@/rest/model/banking/Currency';

/** Gives a voucher's currency to the list of its transactions, because the server sends these without a currency. */
export const currencyOfVoucher = new HandOver<{ readonly id: string; readonly currency?: Currency }>();
