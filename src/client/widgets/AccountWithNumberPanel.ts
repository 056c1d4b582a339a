import { formatter } from '@/client/utils/MobileFormatter';
import type { Account } from '@/rest/model/Account';
import { isBlank } from '@/utils/MobileUtils';
import { AbstractWidget } from './AbstractWidget';
import { element } from './element';

/** An account by its name and number. */
export class AccountWithNumberPanel extends AbstractWidget {
  /** @param name stands for the name of the account's type */
  constructor(account: Account, name?: string | null) {
    super();
    const panel = element('div', 'accountWithNumber');
    const text = isBlank(name) ? formatter().formatName(account.type) : (name ?? '');
    panel.append(element('span', 'account', text));
    if (!isBlank(account.number)) panel.append(element('span', 'number', account.number));
    this.initWidget(panel);
  }
}
