import { NotificationHelper } from '@/client/ui/notices/NotificationHelper';
import { formatter } from '@/client/utils/format/MobileFormatter';
import { Configuration } from '@/client/utils/store/Configuration';
import type { Turn } from '@/client/utils/Turn';
import type { MenuAction } from '@/client/widgets/buttons/MenuAction';
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';
import { createBlock } from '@/client/widgets/core/parts';
import { createAmount } from '@/client/widgets/display/createAmount';
import { AccountsApi } from '@/rest/api/banking/AccountsApi';
import type { Account } from '@/rest/model/banking/Account';
import { JsonHelper } from '@/rest/model/json/JsonHelper';

const MOST_ACCOUNTS = 3;

/** Accounts that came with the login are fresh the first time only. */
const shownBefore = new WeakSet<readonly Account[]>();

/** What the user has, on the menu's entry of his accounts. */
export class Balances extends AbstractWidget {
  constructor(
    entry: MenuAction,
    private readonly turn: Turn,
  ) {
    super();
    this.initWidget(element('div'));
    entry.element.append(this.element);
    // The button keeps its short name, and takes the taps on the figures.
    this.element.addEventListener('click', () => entry.button.element.click());
  }

  /** Keeps the figures current, until the answered function is called. */
  follow(): () => void {
    const accounts = Configuration.accounts ?? [];
    if (shownBefore.has(accounts)) this.refresh();
    this.show(accounts);
    // Money that arrives is notified, and the count is asked for whenever the application wakes up.
    return NotificationHelper.addBadgeListener((counter) => counter === 'NOTIFICATIONS' && this.refresh());
  }

  /** No figure is better than one that may be wrong. */
  private async refresh(): Promise<void> {
    const accounts = await this.turn
      .renew()
      .load(AccountsApi.listAccountsByOwner, { owner: 'self' })
      .catch(() => null);
    if (accounts) Configuration.accounts = accounts;
    this.show(accounts ?? []);
  }

  private show(accounts: readonly Account[]): void {
    shownBefore.add(accounts);
    const rows = accounts
      .filter(({ status }) => status?.balance !== undefined)
      .slice(0, MOST_ACCOUNTS)
      .map(createRow);
    this.element.replaceChildren(...rows);
    this.setVisible(rows.length > 0);
  }
}

function createRow({ type, currency, status }: Account, index: number): HTMLElement {
  return createBlock(
    'balance',
    element('span', 'balanceName', formatter().formatName(type)),
    createAmount(currency, JsonHelper.getBigDecimal(status, 'balance'), index === 0 ? 'balance' : 'plain'),
  );
}
