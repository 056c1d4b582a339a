/*
 * Keeps the contact lists of members and serves them to clients of two generations. `Contacts`
 * holds the entries of all owners in one array, and the feature fills it with examples before it
 * registers the routes. Clients before 4.11 add and remove contacts by user and get a boolean
 * back; later ones create and delete entries by id and can also edit custom values. Both go
 * through the same state, so the rules of `mayAdd` hold for either.
 */
import { ContactsApi as OldContactsApi } from '@/rest/api/compatibility/ContactsApi';
import { ContactsApi } from '@/rest/api/users/ContactsApi';
import type { CustomField } from '@/rest/model/common/CustomField';
import type { Bank } from '../../bank/Bank';
import type { Context } from '../../bank/Context';
import {
  binaryValuesView,
  checkValues,
  defineField,
  passesFilters,
  requireValues,
} from '../../bank/customFields';
import type { Member } from '../../bank/Members';
import { isShop } from '../../bank/rights';
import { getByKey, hasKeywords } from '../../bank/search';
import { userView } from '../../bank/views';
import type { Feature } from '../../Feature';
import { paged } from '../../http/paging';
import { expectVersion } from '../../http/refusals';
import { invalid, Validation } from '../../http/Validation';
import { mayViewProfile } from './profiles';

/**
 * One direction of a relation: that `owner` lists `contact` doesn't put the owner on the contact's
 * list. `version` starts at 1 and grows by one with each saved edit, so that an edit based on
 * older data can be recognized.
 */
export interface ContactEntry {
  readonly id: string;
  readonly owner: Member;
  readonly contact: Member;
  customValues: Record<string, string>;
  version: number;
}

/**
 * Login names of owners and of their first contacts. These go straight to `add`, which doesn't
 * look for duplicates, so a name given twice would become two entries.
 */
const FIRST_CONTACTS = {
  demo: ['ben', 'anna', 'carla', 'felix', 'grace', 'kenji', 'maya', 'shop', 'cafe', 'farm'],
  ben: ['demo', 'david', 'shop'],
  shop: ['demo', 'ben', 'farm', 'cafe'],
  broker: ['ben', 'anna', 'shop'],
};

export class Contacts {
  /** Shops can note something about each of their contacts. Other members' contacts have no fields. */
  readonly shopFields: CustomField[];
  /**
   * `remove` replaces this array instead of changing it, so read it anew through `of` or `find`.
   */
  private all: ContactEntry[] = [];

  constructor(private readonly bank: Bank) {
    const choices = { customer: 'Customer', supplier: 'Supplier' };
    this.shopFields = [
      defineField(bank, 'relation', 'Relation', 'singleSelection', { choices }),
      defineField(bank, 'note', 'Note'),
    ];
  }

  /**
   * Empty for members who aren't shops, and for all members before 4.11. Search and forms then
   * offer no fields, since they all ask here.
   */
  fieldsOf(member: Member): CustomField[] {
    return isShop(member) && !this.bank.isOlderThan('4.11') ? this.shopFields : [];
  }

  of(member: Member): ContactEntry[] {
    return this.all.filter(({ owner }) => owner === member);
  }

  find(owner: Member, user: Member): ContactEntry | undefined {
    return this.of(owner).find(({ contact }) => contact === user);
  }

  /**
   * Refuses the owner, members who aren't listed, and those who are already contacts. `add` checks
   * none of this, so routes must ask here first.
   */
  mayAdd(owner: Member, user: Member): boolean {
    return owner !== user && this.bank.members.listed().includes(user) && !this.find(owner, user);
  }

  add(owner: Member, contact: Member, customValues: Record<string, string> = {}): ContactEntry {
    const entry = { id: this.bank.nextId(), owner, contact, customValues, version: 1 };
    this.all.push(entry);
    return entry;
  }

  /**
   * An undefined or already removed entry leaves the list as it was. The old removal route relies
   * on this when there is no such contact.
   */
  remove(entry: ContactEntry | undefined): void {
    this.all = this.all.filter((other) => other !== entry);
  }
}

const hasContactList = ({ role }: Member) => role !== 'administrator';

export const contacts: Feature = (bank, routes) => {
  const state = bank.use(Contacts);
  for (const [owner, names] of Object.entries(FIRST_CONTACTS)) {
    for (const contact of names.map((name) => bank.members.get(name))) {
      // Only the shop's entries store this value: contacts that are shops themselves become
      // suppliers, the others customers.
      const relation = isShop(contact) ? 'supplier' : 'customer';
      state.add(bank.members.get(owner), contact, owner === 'shop' ? { relation } : {});
    }
  }
  // Searches only the asker's own entries, so the id of another member's entry is treated like an
  // unknown id.
  const ownEntry = (id: string, { member }: Context) => getByKey(state.of(member), id, 'Contact');
  // A field without an internal name yields an empty array, which `flatMap` drops, so the keys
  // contain no undefined.
  const keysOf = (fields: readonly CustomField[]) => fields.flatMap(({ internalName }) => internalName ?? []);

  bank.views.permissions.add((member) => ({ contacts: { enable: hasContactList(member) } }));
  // Adds the relation between the asker and the viewed user to a profile. The entry's id decides
  // both whether a contact is shown and whether it can be removed.
  bank.views.profile.add((user, context) => {
    const { member } = context;
    const id = state.find(member, user)?.id;
    return {
      contact: id ? { id, ...bank.views.operations.of({ scope: 'contact', id }, context, {}) } : undefined,
      permissions: {
        contact: { add: hasContactList(member) && state.mayAdd(member, user), remove: Boolean(id) },
      },
    };
  });

  routes.on(ContactsApi.getContactsDataForSearch, ({ user }, { managed }) => {
    const customFields = state.fieldsOf(managed(user));
    const hasFields = customFields.length > 0;
    return {
      query: {},
      customFields,
      fieldsInSearch: ['relation'],
      hasVisibleFields: hasFields,
      hasEditableFields: hasFields,
    };
  });
  routes.on(ContactsApi.searchContacts, (query, { managed }) => {
    const owner = managed(query.user);
    // `of` and the filters create new arrays, so sorting and reversing in place don't disturb the
    // stored order. Keywords are compared with the contact's name and with the shop's note.
    const entries = state
      .of(owner)
      .filter(({ contact, customValues }) => hasKeywords(query.keywords, contact.name, customValues.note))
      .filter(({ customValues }) => passesFilters(state.fieldsOf(owner), customValues, query.customFields))
      .sort((one, other) => one.contact.name.localeCompare(other.contact.name));
    if (query.orderBy === 'alphabeticallyDesc') entries.reverse();
    return paged(entries, query, ({ id, contact }) => ({ id, contact: userView(contact) }));
  });

  routes.on(ContactsApi.getContactDataForNew, ({ user }, { managed }) => ({
    contact: {},
    customFields: state.fieldsOf(managed(user)),
  }));
  routes.on(
    ContactsApi.createContact,
    ({ user, contactNew }, { managed }) => {
      const owner = managed(user);
      // Problems with the contact and with the custom values are gathered in one validation.
      // `done` comes before the member is looked up, because `key` is only usable once the
      // required check has passed.
      const validation = new Validation();
      const key = validation.required('contact', 'Contact', contactNew.contact);
      const values = checkValues(bank, state.fieldsOf(owner), contactNew.customValues, validation);
      validation.done();
      const contact = bank.members.get(key);
      if (!state.mayAdd(owner, contact)) throw invalid('contact', `${contact.name} can't be added.`);
      return state.add(owner, contact, values).id;
    },
    { since: '4.11' },
  );
  routes.on(ContactsApi.getContactDataForEdit, ({ id }, context) => {
    const { owner, contact, customValues, version } = ownEntry(id, context);
    const customFields = state.fieldsOf(owner);
    return {
      contact: { customValues, version },
      contactUser: { ...userView(contact), canViewProfile: mayViewProfile(contact, context) },
      customFields,
      binaryValues: binaryValuesView(bank, customFields, customValues),
      editableFields: keysOf(customFields.filter(({ readonly }) => !readonly)),
    };
  });
  routes.on(ContactsApi.updateContact, ({ id, contactEdit }, context) => {
    // The version and the values are checked before anything is assigned, so an edit that fails
    // leaves the entry unchanged. If two forms were opened at version 1, saving the first makes it
    // 2, and the second still sends 1.
    const entry = ownEntry(id, context);
    expectVersion(contactEdit.version, entry.version);
    const values = requireValues(
      bank,
      state.fieldsOf(entry.owner),
      contactEdit.customValues,
      entry.customValues,
    );
    entry.customValues = values;
    entry.version += 1;
  });
  routes.on(ContactsApi.deleteContact, ({ id }, context) => state.remove(ownEntry(id, context)), {
    since: '4.11',
  });

  routes.on(
    OldContactsApi.addContact,
    (parameters, { managed, user }) => {
      const [owner, contact] = [managed(parameters.user), user(parameters.contact)];
      // Adds the contact only if that's allowed. Otherwise the answer is false, and nothing is
      // stored.
      return state.mayAdd(owner, contact) && Boolean(state.add(owner, contact));
    },
    { before: '4.11' },
  );
  routes.on(
    OldContactsApi.removeContact,
    (parameters, { managed, user }) => {
      const entry = state.find(managed(parameters.user), user(parameters.contact));
      state.remove(entry);
      return entry !== undefined;
    },
    { before: '4.11' },
  );
};
