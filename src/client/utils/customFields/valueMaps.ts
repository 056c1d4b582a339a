import type { Parameters } from '@/client/model/Parameters';
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import type { CustomField, CustomFieldValue, FilesAndImages } from '@/rest/model/common/CustomField';
import type { CustomValues } from '@/rest/model/common/CustomValues';
import type { StoredFile } from '@/rest/model/common/StoredFile';
import type { Maybe } from '@/utils/Maybe';
import { isBlank } from '@/utils/MobileUtils';
import { toCustomFieldValue, toStringValue } from './valueTexts';

type Values = Maybe<readonly CustomFieldValue[]>;

const keyOf = (field: Maybe<CustomField>) => EntityHelper.getInternalNameOrId(field) ?? '';

/** @param skipProfile true leaves out the fields that the application created, which have no id */
export function toStringValues(values: Values, skipProfile = false): CustomValues {
  const wanted = (values ?? []).filter(({ field }) => !skipProfile || !isBlank(field?.id));
  return Object.fromEntries(wanted.map((value) => [keyOf(value.field), toStringValue(value)]));
}

/** The texts of fields that the form doesn't show: they are sent back unchanged, or saving would erase them. */
export function getUnshownValues(
  fields: Maybe<readonly CustomField[]>,
  shown: Values,
  texts: Maybe<CustomValues>,
): CustomValues {
  const unshown = (fields ?? []).filter((field) => !shown?.some((value) => value.field === field)).map(keyOf);
  return Object.fromEntries(Object.entries(texts ?? {}).filter(([key]) => unshown.includes(key)));
}

/** The values are in the order of the fields; a field without a text has no value. */
export function toCustomFieldValues(
  fields: Maybe<readonly CustomField[]>,
  texts: Maybe<CustomValues>,
  files: FilesAndImages | null = null,
): CustomFieldValue[] {
  return (fields ?? []).flatMap((field) => toCustomFieldValue(texts?.[keyOf(field)], field, { files }) ?? []);
}

export function toCustomFieldValuesFromParameters(
  parameters: Parameters,
  fields: Maybe<readonly CustomField[]>,
): CustomFieldValue[] {
  return (fields ?? []).flatMap(
    (field) => toCustomFieldValue(parameters.getString(keyOf(field)), field) ?? [],
  );
}

/**
 * The files and images that must be passed along with the values' texts, since those hold only identifiers; null
 * without any.
 */
export function getFilesAndImages(values: Values): FilesAndImages | null {
  const collect = (member: 'fileValues' | 'imageValues') =>
    Object.fromEntries<readonly StoredFile[]>(
      (values ?? []).flatMap((value) => (value[member]?.length ? [[keyOf(value.field), value[member]]] : [])),
    );
  const found = { fileValues: collect('fileValues'), imageValues: collect('imageValues') };
  return Object.values(found).some((files) => Object.keys(files).length > 0) ? found : null;
}
