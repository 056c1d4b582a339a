import { Configuration } from '@/client/utils/store/Configuration';
import type { Account, AccountType } from '@/rest/model/banking/Account';
import type { TransactionReference } from '@/rest/model/banking/Transaction';
import type { DynamicValue, PossibleValue } from '@/rest/model/common/CustomField';
import type { Entity } from '@/rest/model/common/Entity';
import type { AdCategory } from '@/rest/model/marketplace/AdCategory';
import type { Address } from '@/rest/model/users/Address';
import type { Maybe } from '@/utils/Maybe';
import { firstPresent, isBlank, trimToEmpty, upperCaseFirst } from '@/utils/MobileUtils';
import { ValueFormatter } from './ValueFormatter';

/** An address without address lines is shown by the first of these properties that has a value. */
const ADDRESS_SUMMARY = [
  'street',
  'buildingNumber',
  'complement',
  'neighborhood',
  'city',
  'poBox',
  'zip',
  'country',
  'region',
] as const;

/** Formats entities of the server by their names. */
export class EntityFormatter extends ValueFormatter {
  formatName(entity: Maybe<Entity>): string {
    return entity?.name ?? '';
  }

  formatTrimmedName(entity: Maybe<Entity>): string {
    return trimToEmpty(entity?.name);
  }

  formatNames(entities: Maybe<readonly Maybe<Entity>[]>): string {
    return (entities ?? []).map((entity) => this.formatName(entity)).join(', ');
  }

  formatDisplayName(entity: Maybe<Entity>): string {
    return firstPresent(entity?.display, entity?.name);
  }

  /** The letter that is shown in place of a missing picture. */
  formatInitial(entity: Maybe<Entity>): string {
    return this.formatInitialOfText(this.formatDisplayName(entity));
  }

  formatInitialOfText(text: Maybe<string>): string {
    const [initial = ''] = trimToEmpty(text);
    return initial.toUpperCase();
  }

  /** An operator is shown by their own name, not by that of the user whom they work for. */
  formatCurrentUserName(): string {
    const user = Configuration.getCurrentUser();
    if (!user) return '';
    return user.user
      ? (user.user.display ?? '')
      : firstPresent(Configuration.getDataForUser()?.nameOfUser, user.display);
  }

  formatAccountName(number: Maybe<string>, type: Maybe<AccountType>): string {
    if (!type) return '';
    return isBlank(number) ? this.formatName(type) : `${this.formatName(type)} - ${number}`;
  }

  formatAccount(account: Account): string {
    return this.formatAccountName(account.number, account.type);
  }

  /** The payer or the recipient of a payment: the user, or the account if it belongs to the system. */
  formatAccountOwner(account: Maybe<Account>): string {
    return account?.kind === 'system' ? this.formatAccount(account) : this.formatDisplayName(account?.user);
  }

  /** The number of a transaction or a transfer. */
  formatTransactionNumber(transaction: Maybe<TransactionReference>): string {
    return transaction?.transactionNumber ?? transaction?.display ?? trimToEmpty(transaction?.id);
  }

  formatRecordLabel(record: Maybe<Entity & { readonly type?: Entity }>): string {
    return record ? `${record.id ?? ''} - ${this.formatName(record.type)}` : '';
  }

  formatLanguage(language: Maybe<{ readonly code?: string; readonly name?: string }>): string {
    return language ? `${upperCaseFirst(language.name ?? '')} (${(language.code ?? '').toUpperCase()})` : '';
  }

  formatAddressSummary(address: Address): string {
    const lines = [address.addressLine1, address.addressLine2].filter((line) => !isBlank(line));
    return lines.length > 0
      ? lines.join(', ')
      : firstPresent(...ADDRESS_SUMMARY.map((member) => address[member]));
  }

  /** The names of all categories from the top level down to the given one. */
  formatCategoryPath(category: Maybe<AdCategory>): string {
    const names: string[] = [];
    for (let next = category; next; next = next.parent) names.unshift(this.formatName(next));
    return names.join(' / ');
  }

  formatPossibleValue(value: Maybe<PossibleValue>): string {
    const text = value?.value ?? '';
    return value?.category ? `${this.formatName(value.category)} - ${text}` : text;
  }

  formatDynamicValue(value: Maybe<DynamicValue>): string {
    return firstPresent(value?.label, value?.value);
  }
}
