import type { CustomField, FilesAndImages } from '@/rest/model/common/CustomField';
import type { CustomValues } from '@/rest/model/common/CustomValues';
import type { ContactOrderByEnum } from '@/rest/model/enums';
import type { User } from './User';

/** An entry of a contact list. */
export interface Contact {
  readonly id?: string;
  readonly contact?: User;
}

/** The server proposes it, and the filters change it in place. */
export interface ContactQuery {
  keywords?: string | null;
  /** Texts like "circle:family". */
  customFields?: readonly string[] | null;
  orderBy?: ContactOrderByEnum | null;
}

export interface ContactsDataForSearch {
  readonly query?: ContactQuery;
  /** Whether contacts carry fields of their own. */
  readonly hasVisibleFields?: boolean;
  readonly hasEditableFields?: boolean;
  readonly customFields?: readonly CustomField[];
  readonly fieldsInList?: readonly string[];
  readonly fieldsInSearch?: readonly string[];
}

/** A new contact has neither a user nor a list of editable fields yet. */
export interface ContactDataForEdit {
  readonly contact?: { readonly customValues?: CustomValues; readonly version?: number };
  readonly contactUser?: User;
  readonly customFields?: readonly CustomField[];
  readonly binaryValues?: FilesAndImages;
  readonly editableFields?: readonly string[];
}
