import type { CustomValues } from '@/rest/model/common/CustomValues';
import type { StoredFile } from '@/rest/model/common/StoredFile';

/** How to reach somebody beside his profile: of an address, or on its own. */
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

/** That of a user who isn't registered yet. */
export interface NewContactInfo extends Omit<ContactInfo, 'image'> {
  /** Identifier of an image that was uploaded before. */
  readonly image?: string;
}
