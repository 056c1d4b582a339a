import type { PaymentTypeData } from '@/rest/model/banking/PaymentTypeData';
import type { PaymentType } from '../../bank/accounts';
import type { Bank } from '../../bank/Bank';
import type { Member } from '../../bank/Members';
import { currencyView } from '../../bank/views';

export interface Terms
  extends Pick<
    PaymentTypeData,
    | 'fixedAmount'
    | 'descriptionAvailability'
    | 'maxInstallments'
    | 'allowsRecurringPayments'
    | 'maturityPolicy'
  > {
  readonly skipConfirmation?: boolean;
  readonly confirmationMessage?: string;
}

/** The administration's rules for payments, such as a fixed amount, or the members whom somebody may pay. */
export class PaymentTerms {
  private readonly byType = new Map<PaymentType, Terms>();
  /** For a member who may pay only certain members: these members. A member without an entry may pay anybody. */
  readonly allowedUsers = new Map<Member, readonly Member[]>();

  constructor(private readonly bank: Bank) {}

  of(type: PaymentType): Terms {
    return this.byType.get(type) ?? {};
  }

  change(typeKey: string, changes: Terms): void {
    const type = this.bank.ledger.paymentType(typeKey);
    this.byType.set(type, { ...this.of(type), ...changes });
  }
}

export function typeDataView(bank: Bank, type: PaymentType): PaymentTypeData {
  const terms = bank.use(PaymentTerms).of(type);
  const {
    fixedAmount,
    maxInstallments,
    allowsRecurringPayments,
    descriptionAvailability = 'optional',
  } = terms;
  return {
    currency: currencyView(type.from.currency),
    customFields: type.customFields,
    fixedAmount,
    maxInstallments,
    allowsRecurringPayments,
    maturityPolicy: bank.isOlderThan('4.17') ? terms.maturityPolicy : undefined,
    ...(bank.isOlderThan('4.11')
      ? { requiresDescription: descriptionAvailability === 'required' }
      : { descriptionAvailability }),
  };
}
