import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import type {
  CustomField,
  CustomFieldValue,
  FilesAndImages,
  PossibleValue,
} from '@/rest/model/common/CustomField';
import type { StoredFile } from '@/rest/model/common/StoredFile';
import type { CustomFieldTypeEnum } from '@/rest/model/enums';
import { DateTime } from '@/rest/model/json/DateTime';
import { JsonHelper } from '@/rest/model/json/JsonHelper';
import { Decimal } from '@/utils/Decimal';
import type { Maybe } from '@/utils/Maybe';
import { isBlank, isTrue, parseInteger, split } from '@/utils/MobileUtils';
import { findDynamicValue, getDynamicValues, setDynamicValue } from './dynamicValues';
import { getLinkedEntity, setLinkedEntityValue } from './linkedEntities';
import { SEPARATOR, splitAtFirst } from './separator';

export interface ReadOptions {
  /** The files and images to use for the identifiers in a text. */
  readonly files?: FilesAndImages | null;
  /** True for phone numbers, which may begin with zeros and have more digits than an integer holds. */
  readonly keepIntegerText?: boolean;
}

interface ValueType {
  /** Converts a text that isn't blank to a value, such as `{ dateValue }`. Throws if the text is invalid. */
  read(text: string, field: CustomField, options: ReadOptions): CustomFieldValue;
  write(value: CustomFieldValue): Maybe<string>;
  /** Only for types whose text doesn't tell whether a value is empty. Other values are empty if their text is blank. */
  isEmpty?(value: CustomFieldValue): boolean;
}

const join = (parts: Maybe<readonly Maybe<string>[]>) => (parts ?? []).filter(Boolean).join(SEPARATOR);

const TEXT: ValueType = {
  read: (stringValue) => ({ stringValue }),
  write: ({ stringValue }) => stringValue,
};

const ENUMERATED: Pick<ValueType, 'write'> = {
  write: ({ enumeratedValues }) => join(enumeratedValues?.map(EntityHelper.getIdentifier)),
};

const DYNAMIC: Pick<ValueType, 'write'> = {
  write: (value) => join(getDynamicValues(value).map((entry) => entry.value)),
};

const uploadType = (member: keyof FilesAndImages & keyof CustomFieldValue): ValueType => {
  const getFiles = (value: CustomFieldValue): readonly StoredFile[] => value[member] ?? [];
  return {
    read: (id, field, { files }) => ({
      id,
      [member]: files?.[member]?.[EntityHelper.getInternalNameOrId(field) ?? ''],
    }),
    // Files that weren't loaded are known only by their identifiers.
    write: (value) => join(getFiles(value).map(({ id }) => id)) || value.id,
    isEmpty: (value) => getFiles(value).length === 0 && isBlank(value.id),
  };
};

/** Converts the value of each type of field to a text and back. */
const VALUE_TYPES: Readonly<Record<CustomFieldTypeEnum, ValueType>> = {
  string: TEXT,
  text: TEXT,
  url: TEXT,
  richText: TEXT,
  boolean: {
    read: (text) => ({ booleanValue: isTrue(text) }),
    write: ({ booleanValue }) => booleanValue?.toString(),
  },
  date: {
    read: (text) => ({ dateValue: DateTime.parse(text)?.toString() }),
    write: (value) => JsonHelper.getDateTime(value, 'dateValue')?.toString(),
  },
  decimal: {
    read: (text) => ({ decimalValue: Decimal.parse(text).toPlainString() }),
    write: ({ decimalValue }) => decimalValue?.toString(),
  },
  integer: {
    read: (text, _, { keepIntegerText }) =>
      keepIntegerText ? { stringValue: text } : { integerValue: readInteger(text) },
    write: ({ integerValue, stringValue }) => integerValue?.toString() ?? stringValue,
  },
  singleSelection: {
    ...ENUMERATED,
    read: (text, field) => ({ enumeratedValues: findPossibleValues(field, [text]) }),
  },
  multiSelection: {
    ...ENUMERATED,
    read: (text, field) => ({ enumeratedValues: findPossibleValues(field, split(text, SEPARATOR)) }),
  },
  dynamicSelection: {
    ...DYNAMIC,
    read: (text, field) => {
      const [id, label] = splitAtFirst(text, SEPARATOR);
      const value: CustomFieldValue = { id };
      setDynamicValue(value, { value: id, label: label ?? findDynamicValue(field, id)?.label });
      return value;
    },
  },
  dynamicMultiSelection: {
    ...DYNAMIC,
    read: (text, field) => ({
      dynamicValues: split(text, SEPARATOR).flatMap((part) => findDynamicValue(field, part) ?? []),
    }),
  },
  linkedEntity: {
    read: (text, { linkedEntityType }) => {
      if (!linkedEntityType) throw new Error('A linked entity needs a kind');
      const [id, display] = splitAtFirst(text, SEPARATOR);
      const value: CustomFieldValue = {};
      setLinkedEntityValue(id, display ?? undefined, value, linkedEntityType);
      return value;
    },
    write: (value) => EntityHelper.getIdentifier(getLinkedEntity(value)),
    isEmpty: (value) => {
      const { id, name, display } = getLinkedEntity(value) ?? {};
      return [id, name, display].every(isBlank);
    },
  },
  file: uploadType('fileValues'),
  image: uploadType('imageValues'),
};

/**
 * Finds the field's options by the identifiers in `parts`, and returns them in that order. Options that the field no
 * longer offers are left out.
 */
export function findPossibleValues(
  { possibleValues }: CustomField,
  parts: readonly string[],
): PossibleValue[] {
  return parts.flatMap((part) => EntityHelper.findByKey(possibleValues, part) ?? []);
}

function readInteger(text: string): number {
  const value = parseInteger(text);
  if (value === null) throw new Error(`Not an integer: ${text}`);
  return value;
}

/**
 * Converts a text to a value. A blank text gives a value that holds only its field; an absent or invalid text gives
 * null.
 */
export function toCustomFieldValue(
  text: Maybe<string>,
  field: CustomField,
  options: ReadOptions = {},
): CustomFieldValue | null {
  if (text == null) return null;
  if (isBlank(text)) return { field };
  try {
    return field.type ? { ...VALUE_TYPES[field.type].read(text, field, options), field } : null;
  } catch {
    return null;
  }
}

/** The text of a value, as `CustomValues` and page parameters hold it; empty without a value. */
export function toStringValue(value: Maybe<CustomFieldValue>): string {
  const type = value?.field?.type;
  return (value && type && VALUE_TYPES[type]?.write(value)) || '';
}

export function isEmpty(value: Maybe<CustomFieldValue>): boolean {
  const type = value?.field?.type && VALUE_TYPES[value.field.type];
  if (!value || !type) return true;
  return type.isEmpty ? type.isEmpty(value) : isBlank(type.write(value));
}
