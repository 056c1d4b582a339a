import type { PlainKey } from '@/client/utils/text/KeyArguments';
import { message } from '@/client/utils/text/TranslationHelper';
import type { Account } from '@/rest/model/banking/Account';
import { PaymentException } from '@/rest/model/errors/exceptions';
import { AbstractPaymentPage } from '../AbstractPaymentPage';

/** Base of the forms that receive a payment. */
export abstract class AbstractReceivePaymentPage extends AbstractPaymentPage {
  protected override readonly title: PlainKey = 'PAYMENTS.receivePaymentHeading';

  /** Throws if there is no account, so that the page doesn't open. */
  protected requireAccounts(accounts: readonly Account[] | null | undefined): readonly Account[] {
    if (!accounts?.length) throw new PaymentException(message('PAYMENTS.error.noReceiveAccountsAvailable'));
    return accounts;
  }
}
