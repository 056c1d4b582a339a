/*
 * Declares the requests for a user's contact list. Searching, creating and preparing a new entry
 * go through `{user}`; reading the data for an edit, updating and deleting use the `{id}` of the
 * entry.
 */
import { object, PAGING, text } from '@/rest/api/kinds';
import { operations } from '@/rest/api/operations';
import type { CustomValues } from '@/rest/model/common/CustomValues';
import { ContactOrderByEnum } from '@/rest/model/enums';
import type { Contact, ContactDataForEdit, ContactsDataForSearch } from '@/rest/model/users/Contact';

/**
 * The contact is named only in the body of `createContact`: an update takes just custom values and
 * a `version`. In `searchContacts`, a key written after `...PAGING` would win over one of the same
 * name inside it.
 */
export const ContactsApi = operations('ContactsApi', {
  createContact: {
    send: 'POST /{user}/contact-list',
    body: { contactNew: object<{ contact?: string | null; customValues?: CustomValues | null }> },
    once: true,
    result: text,
  },
  deleteContact: { send: 'DELETE /contact-list/{id}', once: true },
  getContactDataForEdit: {
    send: 'GET /contact-list/{id}/data-for-edit',
    result: object<ContactDataForEdit>,
  },
  getContactDataForNew: {
    send: 'GET /{user}/contact-list/data-for-new',
    query: { contactUser: text },
    result: object<ContactDataForEdit>,
  },
  getContactsDataForSearch: {
    send: 'GET /{user}/contact-list/data-for-search',
    result: object<ContactsDataForSearch>,
  },
  searchContacts: {
    send: 'GET /{user}/contact-list',
    query: {
      customFields: [text],
      keywords: text,
      orderBy: ContactOrderByEnum,
      ...PAGING,
      usersToExclude: [text],
    },
    result: [object<Contact>],
  },
  updateContact: {
    send: 'PUT /contact-list/{id}',
    body: { contactEdit: object<{ customValues?: CustomValues | null; version?: number }> },
    once: true,
  },
});
