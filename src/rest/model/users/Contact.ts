import type { CustomField, FilesAndImages } from '@/rest/model/common/CustomField';
import type { CustomValues } from '@/rest/model/common/CustomValues';
import type { ContactOrderByEnum } from '@/rest/model/enums';
import type { User } from './User';

/** An entry of a contact list. */
export interface Contact {
  readonly id?: string;
  readonly contact?: User;
}

/** The parameters of a search for contacts. The server sends the initial ones; the filters change the object itself. */
export interface ContactQuery {
  keywords?: string | null;
  /** Internal name and value of each custom field, like "circle:family". */
  customFields?: readonly string[] | null;
  orderBy?: ContactOrderByEnum | null;
}

export interface ContactsDataForSearch {
  readonly query?: ContactQuery;
  /** Whether the entries of the contact list have custom fields that the user may see. */
  readonly hasVisibleFields?: boolean;
  readonly hasEditableFields?: boolean;
  readonly customFields?: readonly CustomField[];
  readonly fieldsInList?: readonly string[];
  readonly fieldsInSearch?: readonly string[];
}

/** Data for the form of a contact. For a new contact, the user and the list of editable fields are absent. */
export interface ContactDataForEdit {
  readonly contact?: { readonly customValues?: CustomValues; readonly version?: number };
  readonly contactUser?: User;
  readonly customFields?: readonly CustomField[];
  readonly binaryValues?: FilesAndImages;
  readonly editableFields?: readonly string[];
}
