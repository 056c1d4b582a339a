/*
 * Collects the amount and the receiving account, then moves on to the payer. `createWidget`
 * withdraws the earlier hand-over, takes the card that may have started the page, and loads the
 * accounts. `setAccount` keeps the currency and the default amount in step with the chosen
 * account. `next` checks the amount, hands it over with the account, and opens the payment form
 * for a usable card or else the choice of the payer.
 */
import { Icon } from '@/client/model/Icon';
import type { Page } from '@/client/ui/Page';
import { PrincipalTypeHelper } from '@/client/utils/access/PrincipalTypeHelper';
import type { TokenData } from '@/client/utils/device/cardSteps';
import { takeCardStart } from '@/client/utils/device/takeCardStart';
import { message } from '@/client/utils/text/TranslationHelper';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { AccountWithNumberPanel } from '@/client/widgets/display/AccountWithNumberPanel';
import { DetailsHead } from '@/client/widgets/display/DetailsHead';
import { AmountField } from '@/client/widgets/fields/numbers/AmountField';
import { column } from '@/client/widgets/forms/column';
import { FormPanel } from '@/client/widgets/forms/FormPanel';
import { PosApi } from '@/rest/api/banking/PosApi';
import type { Account } from '@/rest/model/banking/Account';
import type { PaymentData } from '@/rest/model/banking/PaymentData';
import { TokenTypeEnum } from '@/rest/model/enums';
import { paymentToReceive, withdrawHandOver } from '../paymentToConfirm';
import { AbstractReceivePaymentPage } from './AbstractReceivePaymentPage';
import { AccountChoice } from './AccountChoice';
import { cardParameters, getDefaultAmount } from './counter';

/** Asks for the amount and the receiving account: the first step if the amount comes before the payer. */
export class ReceivePaymentPage extends AbstractReceivePaymentPage {
  private readonly amount = this.inputs.registerField(new AmountField(), 'amount');
  private account: Account | null = null;
  /** The payer's card. It isn't kept in the parameters, because these stay in the history for the next customer. */
  private card: TokenData | null = null;

  protected override async createWidget(): Promise<Content> {
    withdrawHandOver();
    this.card = takeCardStart();
    const data = await this.load(PosApi.getPosDataForPos, {});
    const accounts = this.requireAccounts(data.accounts);
    const choice = new AccountChoice(accounts);
    choice.addChangeHandler(() => this.setAccount(choice.getValue()));
    // The account was preselected before the handler was added, so it is applied by hand. Without
    // this the amount field would start with no currency and no default.
    this.setAccount(choice.getValue());

    const next = () => this.next(data);
    this.amount.setLabel(message('PAYMENTS.amount'));
    // The test for a positive amount is in `next`, which refuses zero with its own message.
    this.amount.setMustBePositive(false);
    this.amount.setEnterCommand(next);
    const key = this.card ? 'PAYMENTS.receivePayment' : 'PAYMENTS.nextSelectPayer';
    // A single account is shown as a head instead of radio buttons. The choice is still built,
    // because `this.account` comes from it.
    const only = accounts.length === 1 && this.account;
    return column(
      only && createAccountHead(only),
      new FormPanel(!only && choice, this.amount),
      new ActionPanel({ key, onTap: next }),
    );
  }

  /** Back from the choice of the payer keeps the amount; the next payment begins with an empty form. */
  protected override onLeave(next: Page): void {
    this.setKeptInHistory(next.anchor === 'PAYMENT_PAYER_SELECT' && this.card === null);
  }

  private setAccount(account: Account | null): void {
    // A tap on the account that is already chosen keeps the typed amount.
    if (account === this.account) return;
    this.account = account;
    this.amount.setCurrency(account?.currency ?? null);
    // Replaces a typed amount, because the default depends on the currency: 2.50 fits a currency
    // with two decimals, but with none it gives null and the field is emptied.
    this.amount.setValue(getDefaultAmount(account?.currency));
  }

  private next({ accounts, principalTypes }: PaymentData): void {
    this.inputs.clearValidationMarks();
    const amount = this.amount.getValue();
    if (!amount || amount.signum() <= 0) {
      this.inputs.refuseField('amount', message('PAYMENTS.error.noAmount'));
      return;
    }
    // Has to be given before a page opens, since the payment form reads the account and the amount
    // from it.
    paymentToReceive.give({ accounts, account: this.account, amount });
    // A card counts only if the loaded identifier types include NFC tags. Otherwise the user
    // chooses the payer as if no card had been held to the device.
    if (this.card && PrincipalTypeHelper.hasTokenType(principalTypes, TokenTypeEnum.NFC_TAG)) {
      this.navigation.open('FINISH_RECEIVE_PAYMENT', cardParameters(this.card));
    } else {
      this.navigation.open('PAYMENT_PAYER_SELECT');
    }
  }
}

function createAccountHead(account: Account): DetailsHead {
  return new DetailsHead({
    heading: message('PAYMENTS.toAccount'),
    party: { picture: { icon: Icon.SYSTEM_PAYMENT }, name: new AccountWithNumberPanel(account) },
  });
}
