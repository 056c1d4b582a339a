/*
 * Declares the requests for a user's additional contact informations, together with the type that
 * both writing operations send. The data for a form is loaded through `{user}` for a new entry and
 * through `{id}` for an existing one.
 */
import { object, text } from '@/rest/api/kinds';
import { operations } from '@/rest/api/operations';
import type { CustomValues } from '@/rest/model/common/CustomValues';
import type { ContactInfoData } from '@/rest/model/users/profileEditing';

/**
 * Every field may be left out or null, so the compiler accepts even an empty object; it can't tell
 * a caller that something is missing.
 */
export interface ContactInfoEdit {
  readonly name?: string | null;
  readonly hidden?: boolean | null;
  readonly email?: string | null;
  /** Identifier of an address of the user. */
  readonly address?: string | null;
  /** Identifier of an image that was uploaded before. */
  readonly image?: string | null;
  readonly landLinePhone?: string | null;
  readonly landLineExtension?: string | null;
  readonly mobilePhone?: string | null;
  readonly customValues?: CustomValues | null;
}

/**
 * The same type is sent under two names: `contactInfoNew` on creation, `contactInfoEdit` on
 * update.
 */
export const ContactInfosApi = operations('ContactInfosApi', {
  createContactInfo: {
    send: 'POST /{user}/contact-infos',
    body: { contactInfoNew: object<ContactInfoEdit> },
    confirmed: true,
    result: text,
  },
  deleteContactInfo: { send: 'DELETE /contact-infos/{id}', confirmed: true },
  getContactInfoDataForEdit: {
    send: 'GET /contact-infos/{id}/data-for-edit',
    result: object<ContactInfoData>,
  },
  getContactInfoDataForNew: {
    send: 'GET /{user}/contact-infos/data-for-new',
    result: object<ContactInfoData>,
  },
  updateContactInfo: {
    send: 'PUT /contact-infos/{id}',
    body: { contactInfoEdit: object<ContactInfoEdit> },
    confirmed: true,
  },
});
