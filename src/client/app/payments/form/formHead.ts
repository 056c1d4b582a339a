/*
 * Prepares what the head of a payment form shows: the name and picture of a user, and the balances
 * of the account that pays. Both functions only read the data they're given. The balances depend
 * on the payment type, which supplies the account type to look for and the currency for the
 * amounts.
 */
import { Icon } from '@/client/model/Icon';
import {
  getARate,
  getDRate,
  getDRateCreationValue,
  isLimitedAwaitingAuthorization,
} from '@/client/utils/compatibility/banking';
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { formatMoney } from '@/client/utils/format/formatMoney';
import { formatter } from '@/client/utils/format/MobileFormatter';
import { message } from '@/client/utils/text/TranslationHelper';
import type { Party } from '@/client/widgets/display/DetailsHead';
import { DetailsBox } from '@/client/widgets/forms/DetailsBox';
import { pictureOf } from '@/client/widgets/images/createPicture';
import type { Account } from '@/rest/model/banking/Account';
import { JsonHelper } from '@/rest/model/json/JsonHelper';
import type { User } from '@/rest/model/users/User';
import type { PaymentTypeFields } from './PaymentTypeFields';

/** For an operator, also shows the member whom the operator works for. */
export function describeUser(user: User): Party {
  // For an operator Ann of the member Bob the name is "Ann / Bob", with the picture of Bob. A user
  // without a member gives just one name.
  const names = [user, user.user].flatMap((one) => (one ? formatter().formatDisplayName(one) : []));
  return { picture: pictureOf(user.user ?? user, Icon.USER), name: names.join(' / ') };
}

/** The balances of the account from which payments of this type are made. */
export function createBalances(
  accounts: readonly Account[] | undefined,
  { type, typeData }: PaymentTypeFields,
): DetailsBox | null {
  // A type without a source account matches nothing, so the result is null and no box is shown.
  const status = accounts?.find(
    (account) => type.from && EntityHelper.areSame(account.type, type.from),
  )?.status;
  if (!status) return null;
  const format = formatter();
  const balance = JsonHelper.getBigDecimal(status, 'balance');
  const available = JsonHelper.getBigDecimal(status, 'availableBalance');
  // Both sides get the same scale, so 10.5 and 10.50 count as equal and the available balance
  // isn't repeated. If either balance is missing, its row is kept.
  const areEqual = balance && available && balance.setScale(9).compareTo(available.setScale(9)) === 0;
  const hasRates = !isLimitedAwaitingAuthorization(typeData);
  return new DetailsBox().addRows(
    [message('PAYMENTS.balance'), formatMoney(typeData.currency, balance)],
    !areEqual && [message('PAYMENTS.availableBalance'), formatMoney(typeData.currency, available)],
    hasRates && [
      message('PAYMENTS.D.rate'),
      format.formatDays(getDRateCreationValue(typeData) ?? getDRate(status)),
    ],
    hasRates && [message('PAYMENTS.A.rate'), format.formatDays(getARate(status))],
  );
}
