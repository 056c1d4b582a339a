/*
 * Loads what is needed to name the other party and shows the ways to do so, or goes straight on if
 * there is just one. The anchor decides the mode, and the mode decides the title and the request.
 * A single option runs through `leadOn` without showing the page, except for a scan, which waits
 * for `onShown`.
 */
import { PaymentMode } from '@/client/model/payments/PaymentMode';
import { Page } from '@/client/ui/Page';
import type { PageContent } from '@/client/ui/PageConfiguration';
import { MobilePermissions } from '@/client/utils/access/MobilePermissions';
import { message } from '@/client/utils/text/TranslationHelper';
import type { MobileAppOperationEnum } from '@/rest/model/enums';
import { PaymentException } from '@/rest/model/errors/exceptions';
import { dataCallOf } from '../dataCallOf';
import { getFlowTitle } from '../getFlowTitle';
import { PARTY_FOLLOWERS } from './chooseParty';
import { SelectUserForPaymentPanel } from './SelectUserForPaymentPanel';

/** The start of a payment, a payment request or an external payment: asks for the other party. */
export class PaymentPage extends Page {
  protected override readonly floatsNotices = true;
  protected override readonly keptFor = PARTY_FOLLOWERS;
  /**
   * Kept for `onShown`. It stays null if `createWidget` fails, and then no scan is started.
   */
  private panel: SelectUserForPaymentPanel | null = null;

  private get mode(): PaymentMode {
    if (this.anchor === 'SEND_PAYMENT_REQUEST') return PaymentMode.REQUEST;
    return this.anchor === 'PAY_EXTERNAL_USER' ? PaymentMode.EXTERNAL : PaymentMode.MAKE;
  }

  protected override readonly title = () => getFlowTitle(this.mode);

  protected override async createWidget(): Promise<PageContent> {
    const { mode } = this;
    const data = await this.load(dataCallOf(mode), {
      owner: 'self',
      to: this.isSystemOnly() ? 'system' : null,
    });
    // Only external payments are refused for lack of identifier types; in the other modes the
    // panel may still offer the system account, a search or the contacts.
    if (mode === PaymentMode.EXTERNAL && !data.principalTypes?.length) {
      throw new PaymentException(message('PAYMENTS.error.noExternalPrincipalTypesAvailable'));
    }
    const panel = new SelectUserForPaymentPanel(mode, data);
    this.panel = panel;
    // Like a link, the menu hasn't shown what will be paid.
    return panel.singleOption && panel.singleOption !== 'scan'
      ? { leadOn: () => panel.runSingleOption(true) }
      : panel;
  }

  /** Starts the scanner only now, so that the user finds this page behind it after canceling the scan. */
  override onShown(): void {
    if (this.panel?.singleOption === 'scan') this.panel.runSingleOption();
  }

  private isSystemOnly(): boolean {
    // True if the system operation is granted and the user operation isn't. With
    // `makeSystemPayment` alone the request has `to: 'system'`; with `makeUserPayment` as well,
    // `to` is null.
    const only = (system: MobileAppOperationEnum, user: MobileAppOperationEnum) =>
      MobilePermissions.hasPermission(system) && !MobilePermissions.hasPermission(user);
    if (this.mode === PaymentMode.MAKE) return only('makeSystemPayment', 'makeUserPayment');
    return (
      this.mode === PaymentMode.REQUEST && only('sendPaymentRequestToSystem', 'sendPaymentRequestToUser')
    );
  }
}
