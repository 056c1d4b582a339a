import type { CustomField, CustomFieldValue, FilesAndImages } from '@/rest/model/common/CustomField';
import type { CustomValues } from '@/rest/model/common/CustomValues';
import type { CustomFieldControlEnum, CustomFieldTypeEnum } from '@/rest/model/enums';
import { Decimal } from '@/utils/Decimal';
import { Validation } from '../http/Validation';
import type { Bank } from './Bank';
import { toDate } from './dates';
import { findByKey, hasKeywords } from './search';
import { userView } from './views';

/**
 * The values of custom fields as texts, by the fields' internal names. Several values in one text are separated by
 * bars.
 */
export type Values = Readonly<Record<string, string>>;

export interface FieldDefinition extends CustomField {
  /** The options of a selection: their labels by their internal names. */
  readonly choices?: Readonly<Record<string, string>>;
}

const CONTROLS: Readonly<Partial<Record<CustomFieldTypeEnum, CustomFieldControlEnum>>> = {
  boolean: 'checkbox',
  text: 'textarea',
  richText: 'richEditor',
  singleSelection: 'singleSelection',
  dynamicSelection: 'singleSelection',
  multiSelection: 'multiSelection',
  dynamicMultiSelection: 'multiSelection',
  linkedEntity: 'entitySelection',
  file: 'upload',
  image: 'upload',
};

/** A field with the usual control of its type. */
export function defineField(
  bank: Bank,
  internalName: string,
  name: string,
  type: CustomFieldTypeEnum = 'string',
  { choices, ...more }: FieldDefinition = {},
): CustomField {
  const entries = Object.entries(choices ?? {});
  const offered = type.startsWith('dynamic')
    ? { dynamicValues: entries.map(([value, label]) => ({ value, label })) }
    : { possibleValues: entries.map(([key, value]) => ({ id: bank.nextId(), internalName: key, value })) };
  return {
    id: bank.nextId(),
    internalName,
    name,
    type,
    control: CONTROLS[type] ?? 'text',
    ...(type === 'decimal' && { decimalDigits: 2 }),
    ...(choices && offered),
    ...more,
  };
}

const keyOf = ({ internalName, id = '' }: CustomField) => internalName ?? id;
const partsOf = (text: string) => text.split('|').filter(Boolean);
const when = <T>(isRight: boolean, value: T) => (isRight ? value : null);

/** Looks up each part of a text. Null when a part isn't found, or when there are more than `max` parts. */
function lookUp<T>(text: string, find: (part: string) => T | undefined, max = Number.POSITIVE_INFINITY) {
  const parts = partsOf(text);
  const things = parts.flatMap((part) => find(part) ?? []);
  return when(things.length === parts.length && parts.length <= max, things);
}

/** Converts the text of a value to the object that responses contain. Null if the text is invalid for the field. */
function read(bank: Bank, field: CustomField, text: string): CustomFieldValue | null {
  const { type, possibleValues = [], dynamicValues: offered, maxFiles } = field;
  // After a dynamic value or a linked entity, the application may send its label: "value|label".
  const [first = ''] = partsOf(text);
  switch (type) {
    case 'boolean':
      return when(/^(true|false)$/.test(text), { booleanValue: text === 'true' });
    case 'integer':
      return when(/^-?\d+$/.test(text), { integerValue: Number(text) });
    case 'decimal':
      return when(/^-?\d+(\.\d+)?$/.test(text), { decimalValue: text });
    case 'date':
      return when(/^\d{4}-\d\d-\d\d/.test(text) && !Number.isNaN(Date.parse(text)), { dateValue: text });
    case 'url':
      return when(/^(https?:\/\/)?[^\s/:]+\.[^\s]+$/.test(text), { stringValue: text });
    case 'singleSelection':
    case 'multiSelection': {
      const max = type === 'singleSelection' ? 1 : undefined;
      const enumeratedValues = lookUp(text, (key) => findByKey(possibleValues, key), max);
      return enumeratedValues && { enumeratedValues };
    }
    case 'dynamicSelection':
    case 'dynamicMultiSelection': {
      const find = (value: string) => (offered ? offered.find((one) => one.value === value) : { value });
      const dynamicValues = lookUp(type === 'dynamicSelection' ? first : text, find);
      const isAlone = type === 'dynamicSelection' && bank.isOlderThan('4.15');
      return dynamicValues && (isAlone ? { dynamicValue: dynamicValues[0] } : { dynamicValues });
    }
    case 'file': {
      const fileValues = lookUp(text, (id) => bank.files.find(id)?.view, maxFiles);
      return fileValues && { fileValues };
    }
    case 'image': {
      const imageValues = lookUp(text, (id) => bank.images.find(id)?.view, maxFiles);
      return imageValues && { imageValues };
    }
    case 'linkedEntity':
      return readLinked(bank, field, first);
    default:
      return { stringValue: text };
  }
}

function readLinked(bank: Bank, field: CustomField, key: string): CustomFieldValue | null {
  const { linkedEntityType: kind, adValues = [], recordValues = [] } = field;
  if (kind === 'user') {
    const member = bank.members.find(key);
    return member && { userValue: userView(member) };
  }
  if (kind === 'advertisement') return { adValue: findByKey(adValues, key) ?? { id: key, name: key } };
  if (kind === 'record') return { recordValue: findByKey(recordValues, key) ?? { id: key, display: key } };
  const transfer = [...bank.ledger.transfers.values()].find(({ id, transactionId, transactionNumber }) =>
    [id, transactionId, transactionNumber].includes(key),
  );
  if (!transfer) return null;
  const reference = { transactionNumber: transfer.transactionNumber, display: transfer.transactionNumber };
  return kind === 'transfer'
    ? { transferValue: { ...reference, id: transfer.id } }
    : { transactionValue: { ...reference, id: transfer.transactionId } };
}

/**
 * Returns the values to store. Missing and invalid ones are added to the validation; a field that wasn't sent keeps its
 * former value.
 */
export function checkValues(
  bank: Bank,
  fields: readonly CustomField[],
  sent: CustomValues | null | undefined,
  validation: Validation,
  former: Values = {},
): Record<string, string> {
  const values = { ...former };
  for (const field of fields) {
    const key = keyOf(field);
    const name = [key, field.id ?? key].find((one) => sent?.[one] !== undefined);
    const text = String((name === undefined || field.readonly ? former[key] : sent?.[name]) ?? '').trim();
    // A stored value stays valid, even when the field no longer offers it.
    if (text !== '' && text === former[key]) continue;
    const value = text === '' ? null : read(bank, field, text);
    if (text === '' && field.required) validation.customField(key, `${field.name} is required.`);
    if (text !== '' && !value) validation.customField(key, `${field.name} is invalid.`);
    if (value) values[key] = value.enumeratedValues?.map(keyOf).join('|') ?? text;
    else delete values[key];
  }
  return values;
}

/** The "customValues" of a details page. */
export function valueViews(bank: Bank, fields: readonly CustomField[], values: Values): CustomFieldValue[] {
  return fields.flatMap((field) => {
    const text = values[keyOf(field)];
    const value = text ? read(bank, field, text) : null;
    return value ? [{ field, ...value }] : [];
  });
}

/** The "binaryValues" of a form: the files and pictures whose ids are stored as values. */
export function binaryValuesView(bank: Bank, fields: readonly CustomField[], values: Values): FilesAndImages {
  const views = valueViews(bank, fields, values);
  const byField = (member: 'fileValues' | 'imageValues') =>
    Object.fromEntries(
      views.flatMap((view) => (view[member] ? [[keyOf(view.field ?? {}), view[member]]] : [])),
    );
  return { fileValues: byField('fileValues'), imageValues: byField('imageValues') };
}

/** Whether the values pass filters like "color:red|blue" and "size:2|5". Filters for unknown fields are ignored. */
export function passesFilters(
  fields: readonly CustomField[],
  values: Values,
  filters: readonly string[],
): boolean {
  return filters.every((filter) => {
    const [key, ...rest] = filter.split(':');
    const field = findByKey(fields, key);
    return !field || passes(field, values[keyOf(field)] ?? '', rest.join(':'));
  });
}

function passes({ type, possibleValues = [] }: CustomField, text: string, wanted: string): boolean {
  if (type === 'boolean') return (text === 'true') === (wanted === 'true');
  if (text === '') return false;
  if (type === 'integer' || type === 'decimal' || type === 'date') {
    const toNumber = (one: string) =>
      type === 'date' ? toDate(one).getTime() : Decimal.parse(one).toNumber();
    const [min, max] = wanted.split('|');
    return (!min || toNumber(text) >= toNumber(min)) && (!max || toNumber(text) <= toNumber(max));
  }
  if (type !== 'linkedEntity' && !type?.endsWith('Selection')) return hasKeywords(wanted, text);
  const keys = partsOf(wanted).map((key) => findByKey(possibleValues, key)?.internalName ?? key);
  return partsOf(text).some((part) => keys.includes(part));
}

/** Like `checkValues`, for a form that has nothing else to check: throws when a value is missing or invalid. */
export function requireValues(
  bank: Bank,
  fields: readonly CustomField[],
  sent: CustomValues | null | undefined,
  former?: Values,
): Record<string, string> {
  const validation = new Validation();
  const values = checkValues(bank, fields, sent, validation, former);
  validation.done();
  return values;
}
