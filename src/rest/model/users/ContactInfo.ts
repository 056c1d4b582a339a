import type { CustomValues } from '@/rest/model/common/CustomValues';
import type { StoredFile } from '@/rest/model/common/StoredFile';

/** Additional contact information of a user, which may belong to one of their addresses. */
export interface ContactInfo {
  readonly id?: string;
  readonly name?: string;
  readonly hidden?: boolean;
  readonly email?: string;
  readonly mobilePhone?: string;
  readonly landLinePhone?: string;
  readonly landLineExtension?: string;
  readonly image?: StoredFile;
  readonly customValues?: CustomValues;
}

/** The contact information of a user who isn't registered yet. */
export interface NewContactInfo extends Omit<ContactInfo, 'image'> {
  /** Identifier of an image that was uploaded before. */
  readonly image?: string;
}
