/*
 * Sets up the banking feature: it adds the counter sales, registers the banking permissions of a
 * member, and then the routes for accounts, visibility and searches.
 */
import { traderOf } from '../../bank/rights';
import type { Feature } from '../../Feature';
import { serveAccounts, serveVisibility } from './accounts';
import { addCounterSales } from './counterSales';
import { serveSearches } from './searches';

export const banking: Feature = (bank, routes) => {
  addCounterSales(bank);

  bank.views.permissions.add((member) => {
    const accounts = bank.ledger.accountsOf(traderOf(member));
    const hasAccounts = accounts.length > 0;
    // The settings depend on the number of accounts including hidden ones. With two accounts, one
    // of them hidden, one is listed but the settings stay available to show the other again.
    return {
      banking: {
        accounts: accounts.filter(({ isHidden }) => !isHidden).map(() => ({ viewStatus: true })),
        accountVisibilitySettings: accounts.length > 1 && !member.employer,
        externalPayments: { view: hasAccounts, cancel: hasAccounts },
        paymentRequests: { view: hasAccounts },
        scheduledPayments: { view: hasAccounts },
      },
    };
  });

  serveAccounts(bank, routes);
  serveVisibility(bank, routes);
  serveSearches(bank, routes);
};
