import { formatter } from '@/client/utils/format/MobileFormatter';
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';
import { createBlock } from '@/client/widgets/core/parts';
import type { Account } from '@/rest/model/banking/Account';
import { isBlank } from '@/utils/MobileUtils';

/** An account by its name and number. */
export class AccountWithNumberPanel extends AbstractWidget {
  /** @param name shown instead of the name of the account type */
  constructor(account: Account, name?: string | null) {
    super();
    const text = isBlank(name) ? formatter().formatName(account.type) : (name ?? '');
    const number = !isBlank(account.number) && element('span', 'number', account.number ?? '');
    this.initWidget(createBlock('accountWithNumber', element('span', 'account', text), number));
  }
}
