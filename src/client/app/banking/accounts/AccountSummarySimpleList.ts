import type { RowResolver } from '@/client/widgets/lists/RowResolver';
import { SimpleList } from '@/client/widgets/lists/SimpleList';
import type { Account } from '@/rest/model/banking/Account';

/** A card for each account. */
export class AccountSummarySimpleList extends SimpleList<Account> {
  constructor(
    accounts: readonly Account[],
    createRow: RowResolver<Account>,
    onTap?: (account: Account) => void,
  ) {
    super();
    this.setSeparatedRows();
    this.setRowResolver(createRow);
    if (onTap) this.setRowClickHandler(onTap);
    this.setItems(accounts);
  }
}
