import type { PasswordInput } from '@/rest/model/access/PasswordInput';
import type { CustomField, CustomFieldValue, FilesAndImages } from '@/rest/model/common/CustomField';
import type { CustomValues } from '@/rest/model/common/CustomValues';
import type { Entity } from '@/rest/model/common/Entity';
import type { MenuItem } from '@/rest/model/common/MenuItem';
import type { RecordLayoutEnum } from '@/rest/model/enums';
import type { User } from '@/rest/model/users/User';
import type { CustomOperation } from './CustomOperation';

export interface RecordType extends MenuItem {
  readonly pluralName?: string;
  readonly layout?: RecordLayoutEnum;
  /** Whether a record opens on a page that only shows it, and is edited on another one. */
  readonly useViewPage?: boolean;
  readonly informationText?: string;
  readonly sections?: readonly NonNullable<CustomField['section']>[];
}

/** Who created a record, who changed it last, and when. */
export interface RecordAudit extends Entity {
  readonly creationDate?: string;
  readonly createdBy?: User;
  readonly lastModificationDate?: string;
  readonly lastModifiedBy?: User;
}

/** What the view of a record and the data of its form have in common. */
interface RecordBasics {
  readonly type?: RecordType;
  /** The owner. Absent for records of the system. */
  readonly user?: User;
  readonly canEdit?: boolean;
  readonly canRemove?: boolean;
  readonly confirmationPasswordInput?: PasswordInput;
}

/** A record of one of the types that the administration defines. */
export interface CustomRecord extends RecordAudit, RecordBasics {
  readonly customValues?: readonly CustomFieldValue[];
  readonly operations?: readonly CustomOperation[];
}

export interface RecordResult extends RecordAudit {
  readonly customValues?: CustomValues;
}

export interface RecordValues {
  readonly customValues?: CustomValues | null;
  readonly version?: number;
}

/** Data for the form of a new or an existing record. */
export interface RecordData extends RecordBasics {
  readonly fields?: readonly CustomField[];
  readonly record?: RecordValues;
  readonly binaryValues?: FilesAndImages;
  /** The internal names of the fields that the user may edit. */
  readonly editableFields?: readonly string[];
}

export interface RecordsDataForSearch {
  readonly type?: RecordType;
  readonly query?: {
    readonly keywords?: string;
    readonly createdBy?: string;
    readonly creationPeriod?: readonly string[];
    readonly customFields?: readonly string[];
    readonly profileFields?: readonly string[];
  };
  readonly customFields?: readonly CustomField[];
  readonly fieldsInSearch?: readonly string[];
  readonly fieldsInList?: readonly string[];
  readonly hideDateOnList?: boolean;
  readonly hideKeywordsSearch?: boolean;
  readonly canCreate?: boolean;
  /** Sent by servers before 4.17 in place of `canCreate`. */
  readonly create?: boolean;
}
