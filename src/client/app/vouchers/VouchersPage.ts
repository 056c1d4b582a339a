/*
 * Shows the voucher menu: a hint, then a list of buttons. `getVoucherActions` determines which
 * entries there are and in what order; this page just turns each into a button with its text,
 * description and target, so a new entry belongs there.
 */
import { HomePageAction } from '@/client/ui/HomePageAction';
import { Page } from '@/client/ui/Page';
import { message } from '@/client/utils/text/TranslationHelper';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { column, pageHint } from '@/client/widgets/forms/column';
import { MenuList } from '@/client/widgets/lists/MenuList';
import { getVoucherActions } from './getVoucherActions';

export class VouchersPage extends Page {
  protected override readonly title = 'VOUCHERS.heading';
  protected override readonly floatsNotices = true;

  protected override createWidget(): Content {
    const buttons = getVoucherActions().map(({ action, description, opens }) =>
      HomePageAction.createActionButton(action, description, opens),
    );
    return column(pageHint(message('UI.pleaseSelectOption')), new MenuList(buttons));
  }
}
