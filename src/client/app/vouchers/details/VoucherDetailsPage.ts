/*
 * Shows one voucher with its header, details and actions, and keeps the display current while the
 * page is open. The first answer builds the content; later notifications fetch the voucher again
 * and swap the parts only if something has changed. `shown` holds the voucher on display and is
 * what each new answer is compared with. The actions that write to the server reload the page
 * afterwards, so they don't update the content themselves.
 */
import { Icon } from '@/client/model/Icon';
import { reloadWithNotice } from '@/client/ui/notices/reloadWithNotice';
import { Page } from '@/client/ui/Page';
import { askPatiently } from '@/client/utils/askPatiently';
import { PushNotifications } from '@/client/utils/push/PushNotifications';
import { message } from '@/client/utils/text/TranslationHelper';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { followNotifications } from '@/client/widgets/core/followNotifications';
import { column } from '@/client/widgets/forms/column';
import { MenuList } from '@/client/widgets/lists/MenuList';
import { VouchersApi } from '@/rest/api/banking/VouchersApi';
import type { Call } from '@/rest/ask';
import { ContentHelper } from '@/rest/files/ContentHelper';
import type { Voucher } from '@/rest/model/vouchers/Voucher';
import { encodeKey } from '@/utils/encodeKey';
import { goBackToOrigin } from '../goBackToOrigin';
import { currencyOfVoucher } from '../transactions/currencyOfVoucher';
import { createVoucherHeader } from '../voucherParts';
import { createVoucherBox } from './createVoucherBox';

export class VoucherDetailsPage extends Page {
  protected override readonly title = 'VOUCHERS.detailsHeading';

  protected override async createWidget(): Promise<Content> {
    const key = this.parameters.getRequiredString('id');
    const { gaps } = PushNotifications;
    let shown = await this.load(VouchersApi.viewVoucher, { key });
    const content = column(...this.createParts(shown));
    const question = this.createTurn();
    const renew = async () => {
      const voucher = await askPatiently(question.renew(), () => VouchersApi.viewVoucher({ key }));
      // An unchanged voucher leaves the elements alone, so that nobody loses their place for
      // nothing. The comparison depends on the order of the keys; a different order would merely
      // cause a needless rebuild.
      if (!voucher || JSON.stringify(voucher) === JSON.stringify(shown)) return;
      // Without this, a voucher that changes and then changes back would equal the first answer,
      // and the page would keep showing the state in between.
      shown = voucher;
      // Read before the swap, because removing the focused element from the document takes the
      // focus away. It can be restored only if the new parts contain an element with the same id.
      const used = document.activeElement?.id ?? '';
      // Only the children are replaced. `content` itself must remain, as the notifications are
      // tied to it and the page has already been given it.
      content.replaceChildren(...this.createParts(voucher));
      // Who works by keyboard or screen reader keeps the place.
      document.getElementById(used)?.focus({ preventScroll: true });
      this.callPageHandler();
    };
    followNotifications(content, () => gaps, renew);
    return content;
  }

  /**
   * The transaction page counts as an origin only here, in addition to the common ones.
   */
  protected override readonly onBack = () => goBackToOrigin('VOUCHER_TRANSACTION');

  private createParts(voucher: Voucher): HTMLElement[] {
    return [createHeader(voucher), createVoucherBox(voucher).element, this.createActions(voucher).element];
  }

  private createActions(voucher: Voucher): MenuList {
    const { id = '', type, email } = voucher;
    const viewTransactions = () => {
      // Put down before the search opens, so that the currency is there when that page starts.
      currencyOfVoucher.give({ id, currency: type?.configuration?.currency });
      this.navigation.open('VOUCHER_TRANSACTION_SEARCH', { id });
    };
    return new MenuList([
      voucher.hasTransactions && {
        icon: Icon.RECEIPT,
        key: voucher.topUpEnabled ? 'VOUCHERS.viewTransactions' : 'VOUCHERS.viewRedeems',
        onTap: viewTransactions,
      },
      voucher.canUnblockPin && {
        icon: Icon.UNLOCK,
        key: 'VOUCHERS.unblockPin',
        onTap: () => this.act(VouchersApi.unblockVoucherPin, id, message('VOUCHERS.pinUnblocked')),
      },
      voucher.canResendEmail && {
        icon: Icon.ENVELOPE,
        key: 'VOUCHERS.resendEmail',
        onTap: () => this.act(VouchersApi.resendVoucherEmail, id, message('VOUCHERS.emailResent', email)),
      },
    ]);
  }

  private async act<Result>(call: Call<{ key: string }, Result>, key: string, done: string): Promise<void> {
    // A failed write throws here, so the success notice appears only after the server has
    // accepted.
    await this.write(call, { key });
    reloadWithNotice(done);
  }
}

function createHeader({ id = '', showQrCode, type, title }: Voucher): HTMLElement {
  // The id becomes part of a path, hence the encoding.
  const qrCode = ContentHelper.getApiUrl(`vouchers/${encodeKey(id)}/qr-code`);
  const header = createVoucherHeader(showQrCode ? qrCode : type?.image?.url, title, Icon.QR);
  // The comparison matters: with an undefined second argument, `toggle` would flip the class and
  // so add it to a header that has no QR code.
  header.classList.toggle('customHeaderContainer-qrCode', showQrCode === true);
  return header;
}
