/*
 * Keeps the additional public contact entries of all members in one list, starting with two
 * examples. Profiles read them through `of` and describe their custom values with `fields`.
 */
import type { CustomField } from '@/rest/model/common/CustomField';
import type { Bank } from '../../bank/Bank';
import { defineField } from '../../bank/customFields';
import type { StoredContent } from '../../bank/FileStore';
import type { Member } from '../../bank/Members';

export interface PublicContactEntry {
  readonly id: string;
  readonly owner: Member;
  name: string;
  hidden?: boolean;
  email?: string;
  mobilePhone?: string;
  landLinePhone?: string;
  landLineExtension?: string;
  /** One of the owner's addresses. */
  addressId?: string;
  image?: StoredContent;
  customValues: Record<string, string>;
}

/** The public contact information in members' profiles, beyond their own phones and addresses. */
export class PublicContacts {
  readonly fields: CustomField[];
  all: PublicContactEntry[];

  constructor(bank: Bank) {
    this.fields = [defineField(bank, 'hours', 'Opening hours')];
    const [shop, demo] = [bank.members.get('shop'), bank.members.get('demo')];
    // The optional chaining lets the shop have no address; the entry then simply has no
    // `addressId`.
    this.all = [
      {
        id: bank.nextId(),
        owner: shop,
        name: 'Cake orders',
        email: 'cakes@shop.example.org',
        landLinePhone: '+31 55 555 0200',
        addressId: shop.addresses[0]?.id,
        image: shop.images[1],
        customValues: { hours: 'Tuesday to Saturday, 6 to 14' },
      },
      { id: bank.nextId(), owner: demo, name: 'Piano lessons', email: 'piano@example.org', customValues: {} },
    ];
  }

  /**
   * Compares member objects by identity, not by id. The array is new, but its entries are the
   * stored ones, so changing an entry changes what everyone sees.
   */
  of(member: Member): PublicContactEntry[] {
    return this.all.filter(({ owner }) => owner === member);
  }
}
