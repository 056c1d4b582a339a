/*
 * Joins any number of custom fields into one search filter, and converts their values between the
 * parameters in the query and the fields. The form that holds the fields is created by addTo, and
 * the other functions reach it through a shared variable, so addTo has to run before the query is
 * read.
 */
import { fromSearchParams, toSearchParams } from '@/client/utils/customFields/searchParams';
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { formatter } from '@/client/utils/format/MobileFormatter';
import { present } from '@/client/widgets/core/parts';
import { CustomFieldSearchForm } from '@/client/widgets/fields/custom/CustomFieldSearchForm';
import type { AccountHistoryData } from '@/rest/model/banking/SearchData';
import type { CustomField, CustomFieldValue } from '@/rest/model/common/CustomField';
import type { Filter, Having } from './Filter';

/** The custom fields that the server offers in the basic search, as one filter. */
export function customFieldsFilter(
  query: Having<'customFields', readonly (string | null)[]>,
  { customFields, fieldsInBasicSearch }: AccountHistoryData,
): Filter {
  // The same list serves the form and the parsing of the parameters, so both work with the same
  // fields.
  const offered = EntityHelper.filterByKeys(customFields, fieldsInBasicSearch);
  return formFilter(offered, {
    read: () => fromSearchParams(present(query.customFields ?? []), offered),
    write: (values) => {
      query.customFields = toSearchParams(values);
    },
  });
}

interface FormValues {
  readonly read: () => readonly CustomFieldValue[];
  readonly write: (values: readonly CustomFieldValue[]) => void;
}

/** Any number of custom fields as one filter. */
export function formFilter(offered: readonly CustomField[], { read, write }: FormValues): Filter {
  // Null until addTo has run. Until then reading and clearing do nothing, and write passes on an
  // empty list.
  let form: CustomFieldSearchForm | null = null;
  return {
    addTo(panel, onChange) {
      form = new CustomFieldSearchForm(panel);
      form.setChangeHandler(onChange);
      form.setInstantChangeHandler(onChange);
      form.setFields(offered);
    },
    read: () => void form?.setValues(read()),
    write: () => write(form?.getValues() ?? []),
    clear: () => form?.clear(),
    isSet: () => Boolean(form?.getValues()?.length),
    // A field without a value has an entry too; FilterListPanel drops those whose text is empty.
    describe: () =>
      (form?.getFields() ?? []).map((field) => [
        field.getTitle(),
        formatter().formatCustomFieldValue(field.getValue(), true),
      ]),
  };
}
