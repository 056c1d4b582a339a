import { operations } from '@/rest/api/operations';

/** The contact was added only if the response is the JSON value true. */
const isTrue = (value: unknown): boolean => value === true;
const unread = (value: unknown): unknown => value;

/** For servers older than 4.11. */
export const ContactsApi = operations('ContactsApi', {
  addContact: { send: 'POST /{user}/contacts/{contact}', once: true, result: isTrue },
  removeContact: { send: 'DELETE /{user}/contacts/{contact}', once: true, result: unread },
});
