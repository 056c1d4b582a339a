import { askPatiently } from '@/client/utils/askPatiently';
import { PushNotifications } from '@/client/utils/push/PushNotifications';
import { whileShown } from '@/client/widgets/core/whileShown';
import type { RowResolver } from '@/client/widgets/lists/RowResolver';
import { SimpleList } from '@/client/widgets/lists/SimpleList';
import type { Account } from '@/rest/model/banking/Account';

export interface AccountSummaryOptions {
  readonly onTap?: (account: Account) => void;
  /** Loads the accounts again each time the push channel opens, such as when the phone wakes up. */
  readonly load?: () => Promise<readonly Account[]>;
  /** Runs when this has brought something new. */
  readonly onNews?: () => void;
}

/** A card for each account. */
export class AccountSummarySimpleList extends SimpleList<Account> {
  constructor(
    accounts: readonly Account[],
    createRow: RowResolver<Account>,
    private readonly options: AccountSummaryOptions = {},
  ) {
    super();
    this.setSeparatedRows();
    this.setRowResolver(createRow);
    if (options.onTap) this.setRowClickHandler(options.onTap);
    this.setItems(accounts);
    if (options.load) this.followBalances();
  }

  private followBalances(): void {
    let { gaps } = PushNotifications;
    whileShown(this.element, () => {
      // The phone may have slept while the user was on another page.
      if (gaps !== PushNotifications.gaps) void this.renew();
      const { removeHandler } = PushNotifications.addCatchUpHandler(() => this.renew());
      return () => {
        gaps = PushNotifications.gaps;
        removeHandler();
      };
    });
  }

  /** Replaces the cards only if something has changed. Shows no error, since the user hasn't asked for anything. */
  private async renew(): Promise<void> {
    // A reload that is running brings the newest balances anyway.
    if (this.turn.isRunning) return;
    const accounts = await askPatiently(this.turn, () => this.fetchData());
    if (!accounts || JSON.stringify(accounts) === JSON.stringify([...this.rows.values()])) return;
    const isUnfolded = this.content.querySelector('[aria-expanded=true]') !== null;
    this.setItems(accounts);
    if (isUnfolded) this.content.querySelector<HTMLElement>('[aria-expanded]')?.click();
    this.options.onNews?.();
  }

  protected override async fetchData(): Promise<readonly Account[] | null> {
    return (await this.options.load?.()) ?? null;
  }
}
