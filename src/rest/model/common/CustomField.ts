import type { TransactionReference } from '@/rest/model/banking/Transaction';
import type {
  CustomFieldControlEnum,
  CustomFieldTypeEnum,
  FileMimeTypeEnum,
  LinkedEntityTypeEnum,
} from '@/rest/model/enums';
import type { DatePeriod, NumberRange } from '@/rest/model/json/ranges';
import type { User } from '@/rest/model/users/User';
import type { Entity } from './Entity';
import type { StoredFile } from './StoredFile';

export interface PossibleValue {
  readonly id?: string;
  readonly internalName?: string;
  /** The text that the user sees. */
  readonly value?: string;
  readonly category?: Entity;
}

export interface DynamicValue {
  readonly value?: string;
  readonly label?: string;
  /** Whether this value is chosen by default. */
  readonly defaultValue?: boolean;
}

/** A field that an administrator defined, or one of the user's profile that is shown the same way. */
export interface CustomField {
  /** Absent for fields that the application itself makes. */
  readonly id?: string;
  readonly internalName?: string;
  readonly name?: string;
  readonly type?: CustomFieldTypeEnum;
  readonly control?: CustomFieldControlEnum;
  readonly linkedEntityType?: LinkedEntityTypeEnum;
  readonly section?: Entity & { readonly informationText?: string };
  readonly required?: boolean;
  readonly readonly?: boolean;
  readonly defaultValue?: string;
  readonly decimalDigits?: number;
  /** The input mask of a text. */
  readonly pattern?: string;
  readonly example?: string;
  /** What the field belongs to, such as a user or a payment. The server needs it for every upload. */
  readonly kind?: string;
  readonly maxFiles?: number;
  /** The types of files that may be uploaded. */
  readonly mimeTypes?: readonly string[];
  /** Sent by servers before 4.11 in place of `mimeTypes`. */
  readonly allowedMimeTypes?: readonly FileMimeTypeEnum[];
  readonly otherMimeTypes?: readonly string[];
  /** The label of the option that stands for no choice, such as "All". */
  readonly allSelectedLabel?: string;
  /** Whether the text can be filled in by scanning a code. */
  readonly showQrCodeScan?: boolean;
  /** Whether a scan submits the form at once. */
  readonly automaticallyProcessAfterScan?: boolean;
  /** The default country of a phone number. */
  readonly country?: string;
  /** True for the fields of an address's contact information. */
  readonly address?: boolean;
  readonly possibleValues?: readonly PossibleValue[];
  readonly possibleValueCategories?: readonly Entity[];
  readonly dynamicValues?: readonly DynamicValue[];
  /** Whether the value must be one of a list: `stringValues` for a text, `dateValues` for a date, and so on. */
  readonly hasValuesList?: boolean;
  readonly stringValues?: readonly string[];
  readonly dateValues?: readonly string[];
  readonly integerValues?: readonly number[];
  readonly decimalValues?: readonly string[];
  readonly adValues?: readonly Entity[];
  readonly recordValues?: readonly Entity[];
  readonly transactionValues?: readonly TransactionReference[];
  readonly transferValues?: readonly TransactionReference[];
  readonly userValues?: readonly User[];
}

type FilesByField = Readonly<Record<string, readonly StoredFile[]>>;

/** The files and images in custom fields, by the key of the field. `customValues` holds only the ids of the files. */
export interface FilesAndImages {
  readonly fileValues?: FilesByField;
  readonly imageValues?: FilesByField;
}

/** The value of a custom field. Only the property for the field's type is present, such as `dateValue`. */
export interface CustomFieldValue {
  readonly id?: string;
  readonly field?: CustomField;
  readonly stringValue?: string;
  readonly booleanValue?: boolean;
  readonly dateValue?: string | null;
  readonly decimalValue?: string;
  readonly integerValue?: number;
  readonly enumeratedValues?: readonly PossibleValue[];
  /** Sent by servers before 4.15 in place of `dynamicValues`. */
  readonly dynamicValue?: DynamicValue;
  readonly dynamicValues?: readonly DynamicValue[];
  readonly fileValues?: readonly StoredFile[];
  readonly imageValues?: readonly StoredFile[];
  readonly linkedEntityValue?: Entity;
  readonly adValue?: Entity;
  readonly recordValue?: Entity;
  readonly transactionValue?: TransactionReference;
  readonly transferValue?: TransactionReference;
  readonly userValue?: User;

  // For search filters
  readonly datePeriod?: DatePeriod;
  readonly numberRange?: NumberRange;
  readonly linkedEntityValues?: readonly Entity[];
}
