import { PaymentMode } from '@/client/model/payments/PaymentMode';
import { Page } from '@/client/ui/Page';
import type { PageContent } from '@/client/ui/PageConfiguration';
import { takeCardStart } from '@/client/utils/device/takeCardStart';
import { message } from '@/client/utils/text/TranslationHelper';
import { PosApi } from '@/rest/api/banking/PosApi';
import { PaymentException } from '@/rest/model/errors/exceptions';
import { paymentToReceive, withdrawHandOver } from '../paymentToConfirm';
import { PARTY_FOLLOWERS } from '../start/chooseParty';
import { offersContacts } from '../start/partyOptions';
import { SelectUserForPaymentPanel } from '../start/SelectUserForPaymentPanel';
import { cardParameters, isPayerFirst } from './counter';

/** Asks for the payer. If there is only one option, such as scanning a code, the page stays hidden and starts it. */
export class SelectPayerPage extends Page {
  protected override readonly title = 'PAYMENTS.selectPayer';
  protected override readonly floatsNotices = true;
  protected override readonly keptFor = PARTY_FOLLOWERS;

  protected override async createWidget(): Promise<PageContent> {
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
      return { leadOn: () => this.navigation.open('FINISH_RECEIVE_PAYMENT', cardParameters(card)) };
    }
    const panel = new SelectUserForPaymentPanel(PaymentMode.RECEIVE, data, () => {
      if (panel.singleOption) this.layout.endPageLoad(false, this);
    });
    return panel.singleOption ? { leadOn: () => panel.runSingleOption() } : panel;
  }
}
