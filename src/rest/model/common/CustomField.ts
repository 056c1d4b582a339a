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
  /** What the user reads. */
  readonly value?: string;
  readonly category?: Entity;
}

export interface DynamicValue {
  readonly value?: string;
  readonly label?: string;
  /** Whether it is chosen at first. */
  readonly defaultValue?: boolean;
}

/** A field that an administrator defined, or one of the user's profile that is shown the same way. */
export interface CustomField {
  /** Fields that the application makes itself have none. */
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
  /** The mask of a text. */
  readonly pattern?: string;
  readonly example?: string;
  /** What the field belongs to; the server asks for it with every upload. */
  readonly kind?: string;
  readonly maxFiles?: number;
  /** What files may be uploaded. */
  readonly mimeTypes?: readonly string[];
  /** In place of the types before 4.11. */
  readonly allowedMimeTypes?: readonly FileMimeTypeEnum[];
  readonly otherMimeTypes?: readonly string[];
  /** What stands for no choice at all. */
  readonly allSelectedLabel?: string;
  /** The camera may fill in the text. */
  readonly showQrCodeScan?: boolean;
  /** A scan submits the form. */
  readonly automaticallyProcessAfterScan?: boolean;
  /** The country of a phone number. */
  readonly country?: string;
  /** Whether a field of contact information belongs to an address. */
  readonly address?: boolean;
  readonly possibleValues?: readonly PossibleValue[];
  readonly possibleValueCategories?: readonly Entity[];
  readonly dynamicValues?: readonly DynamicValue[];
  /** The value is one of the fixed values that follow. */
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

/** The files behind the texts of values, by the key of their field. */
export interface FilesAndImages {
  readonly fileValues?: FilesByField;
  readonly imageValues?: FilesByField;
}

/** The value of a custom field, in the member for the field's type. */
export interface CustomFieldValue {
  readonly id?: string;
  readonly field?: CustomField;
  readonly stringValue?: string;
  readonly booleanValue?: boolean;
  readonly dateValue?: string | null;
  readonly decimalValue?: string;
  readonly integerValue?: number;
  readonly enumeratedValues?: readonly PossibleValue[];
  /** On servers before 4.15. */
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

  // Of search filters
  readonly datePeriod?: DatePeriod;
  readonly numberRange?: NumberRange;
  readonly linkedEntityValues?: readonly Entity[];
}
