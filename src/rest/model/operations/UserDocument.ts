import type { CustomField } from '@/rest/model/common/CustomField';
import type { Entity } from '@/rest/model/common/Entity';
import type { StoredFile } from '@/rest/model/common/StoredFile';
import type { DocumentKind } from '@/rest/model/enums';

/** A file that the server keeps for a user, or a text that it generates for them. */
export interface UserDocument extends Entity {
  readonly description?: string;
  readonly kind?: DocumentKind;
  readonly file?: StoredFile;
}

export interface DynamicDocumentData {
  readonly document?: Entity;
  readonly formFields?: readonly CustomField[];
}
