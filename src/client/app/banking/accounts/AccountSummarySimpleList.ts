import { askPatiently } from '@/client/utils/askPatiently';
import { PushNotifications } from '@/client/utils/push/PushNotifications';
import { followNotifications } from '@/client/widgets/core/followNotifications';
import type { RowResolver } from '@/client/widgets/lists/RowResolver';
import { SimpleList } from '@/client/widgets/lists/SimpleList';
import type { Account } from '@/rest/model/banking/Account';

export interface AccountSummaryOptions {
  readonly onTap?: (account: Account) => void;
  /** Loads the accounts again with each notification, and when the push channel opens, as when the phone wakes up. */
  readonly load?: () => Promise<readonly Account[]>;
  /** `PushNotifications.gaps` before the given accounts were requested: a payment may have come since. */
  readonly gaps?: number;
  /**
   * Loads the list below them at the same time. The function that this resolves to shows it together with the new
   * balances, which would otherwise stand above an old list.
   */
  readonly loadList?: () => Promise<() => void>;
}

/** A card for each account. */
export class AccountSummarySimpleList extends SimpleList<Account> {
  /** The number of gaps between events up to which nothing is missing here. */
  private gaps: number;

  constructor(
    accounts: readonly Account[],
    createRow: RowResolver<Account>,
    private readonly options: AccountSummaryOptions = {},
  ) {
    super();
    this.gaps = options.gaps ?? PushNotifications.gaps;
    this.setSeparatedRows();
    this.setRowResolver(createRow);
    if (options.onTap) this.setRowClickHandler(options.onTap);
    this.setItems(accounts);
    if (options.load)
      followNotifications(
        this.element,
        () => this.gaps,
        () => this.renew(),
      );
  }

  override async reload(): Promise<void> {
    const { gaps } = PushNotifications;
    await super.reload();
    // The page reloads the list below at the same time.
    this.gaps = gaps;
    if (gaps !== PushNotifications.gaps) void this.renew();
  }

  /** Replaces the cards only if something has changed. Shows no error, since the user hasn't asked for anything. */
  private async renew(): Promise<void> {
    // Whatever is running looks for further payments at its end.
    if (this.turn.isRunning) return;
    const { gaps } = PushNotifications;
    const load = () => Promise.all([this.fetchData(), this.options.loadList?.()]);
    const [accounts, showList] = (await askPatiently(this.turn, load)) ?? [];
    if (!accounts) return;
    this.gaps = gaps;
    showList?.();
    if (JSON.stringify(accounts) !== JSON.stringify([...this.rows.values()])) {
      const isUnfolded = this.content.querySelector('[aria-expanded=true]') !== null;
      this.setItems(accounts);
      if (isUnfolded) this.content.querySelector<HTMLElement>('[aria-expanded]')?.click();
    }
    // A further payment may have come after the server had answered.
    if (gaps !== PushNotifications.gaps) void this.renew();
  }

  protected override async fetchData(): Promise<readonly Account[] | null> {
    return (await this.options.load?.()) ?? null;
  }
}
