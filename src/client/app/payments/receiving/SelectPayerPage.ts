import { PaymentMode } from '@/client/model/payments/PaymentMode';
import { FLOATING_NOTICE, Page } from '@/client/ui/Page';
import type { PageConfiguration } from '@/client/ui/PageConfiguration';
import { takeCardStart } from '@/client/utils/device/takeCardStart';
import { message } from '@/client/utils/text/TranslationHelper';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';
import { PosApi } from '@/rest/api/banking/PosApi';
import { PaymentException } from '@/rest/model/errors/exceptions';
import { paymentToReceive, withdrawHandOver } from '../paymentToConfirm';
import { PARTY_FOLLOWERS } from '../start/chooseParty';
import { offersContacts } from '../start/partyOptions';
import { SelectUserForPaymentPanel } from '../start/SelectUserForPaymentPanel';
import { cardParameters, isPayerFirst } from './counter';

/** Asks for the payer. If there is only one option, such as scanning a code, the page stays hidden and starts it. */
export class SelectPayerPage extends Page {
  protected override readonly keptFor = PARTY_FOLLOWERS;
  private panel: SelectUserForPaymentPanel | null = null;

  override getTitle(): string {
    return message('PAYMENTS.selectPayer');
  }

  override getNotificationStyle(): string {
    return FLOATING_NOTICE;
  }

  protected override async createWidget(): Promise<Content> {
    const isFirstStep = isPayerFirst();
    if (isFirstStep) withdrawHandOver();
    // Take the card before the request: if the request fails, the next customer must not pay with this card.
    const card = takeCardStart();
    const data = await this.load(PosApi.getPosDataForPos, {});
    if (
      !data.principalTypes?.length &&
      !data.allowAutocomplete &&
      !offersContacts(PaymentMode.RECEIVE, data)
    ) {
      throw new PaymentException(message('PAYMENTS.error.noPrincipalTypesAvailable'));
    }
    if (isFirstStep) paymentToReceive.give({ accounts: data.accounts });
    if (isFirstStep && card) {
      this.navigation.open('FINISH_RECEIVE_PAYMENT', cardParameters(card));
      return element('div');
    }
    this.panel = new SelectUserForPaymentPanel(PaymentMode.RECEIVE, data, () => {
      if (this.panel?.singleOption) this.layout.endPageLoad(false, false, this);
    });
    return this.panel;
  }

  override getPageConfiguration(): PageConfiguration | null {
    return this.panel?.singleOption ? { becomesCurrent: false, showsWidget: false } : null;
  }

  override onShown(): void {
    this.panel?.runSingleOption();
  }
}
