/*
 * Creates the filters specific to the advertisement search, each tied to the query it's given.
 * Most consist of a field plus functions that read its value from the query, write it back and
 * describe it in words. AdSearchFiltersPanel puts them together, and before they write it resets
 * values whose filter may be absent.
 */
import { tickFilter } from '@/client/ui/filters/choiceFilters';
import { formFilter } from '@/client/ui/filters/customFieldsFilter';
import type { Filter } from '@/client/ui/filters/Filter';
import { fieldFilter } from '@/client/ui/filters/Filter';
import { MobilePermissions } from '@/client/utils/access/MobilePermissions';
import { getProfileFieldDefinitions } from '@/client/utils/customFields/profileDefinitions';
import { isAnyProfileField } from '@/client/utils/customFields/profileFields';
import { fromSearchParams, toSearchParams } from '@/client/utils/customFields/searchParams';
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { formatter } from '@/client/utils/format/MobileFormatter';
import { message } from '@/client/utils/text/TranslationHelper';
import { present } from '@/client/widgets/core/parts';
import { UserAutoCompleteField } from '@/client/widgets/fields/autocomplete/UserAutoCompleteField';
import type { CustomField, CustomFieldValue } from '@/rest/model/common/CustomField';
import { MobileAppOperationEnum } from '@/rest/model/enums';
import type { AdDataForSearch, AdQuery } from '@/rest/model/marketplace/AdSearch';
import { isBlank } from '@/utils/MobileUtils';
import { createCurrencyField, createKindField, standingForAll } from '../choices';

// The filters that only the search for advertisements has. A function returns null if its filter isn't needed.

/** Shows the seller to whom the search is limited. The user can't change or clear this filter. */
export function publisherFilter({ user }: AdQuery): Filter | null {
  if (!user) return null;
  const label = message('MARKETPLACE.publisher');
  const field = new UserAutoCompleteField({ label });
  // By default, the field excludes the logged-in user. Here the seller can also be that user.
  field.getSearchParams().usersToExclude = [];
  return {
    addTo: (form) => form.add(field),
    // Looks up the seller only while the field is empty, so reading again doesn't repeat the
    // request. The field becomes read-only in the callback, once the user has been selected.
    read: () =>
      field.getValue()
        ? undefined
        : field.selectUserByIdentifierAndRun(user, false, () => field.setReadOnly()),
    // The seller is already in the query, where the constructor of AdSearch puts it, so there's
    // nothing to write or clear.
    write() {},
    clear() {},
    isSet: () => false,
    // The dot stands in for the name as long as the field has no user to show.
    describe: () => [[label, formatter().formatDisplayName(field.getValue()) || '.']],
  };
}

export function favoritesFilter(query: AdQuery): Filter | null {
  if (!MobilePermissions.hasPermission(MobileAppOperationEnum.AD_FAVORITES)) return null;
  return tickFilter(
    'MARKETPLACE.showFavorites',
    () => !isBlank(query.favoriteFor),
    (isTicked) => {
      query.favoriteFor = isTicked ? 'self' : null;
    },
  );
}

export function kindFilter(query: AdQuery, { visibleKinds = [] }: AdDataForSearch): Filter | null {
  // With fewer than two kinds there's nothing to choose. The default covers a missing list, which
  // counts as empty.
  if (visibleKinds.length < 2) return null;
  return fieldFilter(createKindField(visibleKinds), {
    label: 'MARKETPLACE.type',
    read: () => query.kind ?? null,
    write: (kind) => {
      query.kind = kind;
    },
    describe: (kind) => formatter().formatAdKind(kind),
  });
}

export function currencyFilter(query: AdQuery, { currencies = [] }: AdDataForSearch): Filter | null {
  // A sole currency needs no choice. AdSearchFiltersPanel.writeQuery() still puts it into the
  // query, as the first of the list.
  if (currencies.length < 2) return null;
  return fieldFilter(standingForAll(createCurrencyField(currencies, true)), {
    label: 'MARKETPLACE.currency',
    // The query holds only an identifier, while the field works with the currency object, so
    // reading and writing convert between the two.
    read: () => EntityHelper.findByKey(currencies, query.currency),
    write: (currency) => {
      query.currency = EntityHelper.getIdentifier(currency);
    },
    describe: (currency) => formatter().formatName(currency),
  });
}

/**
 * Filters by the fields of the publisher's profile and by those of the advertisement. One form shows them all, but the
 * query has a list for each kind.
 */
export function fieldsFilter(query: AdQuery, data: AdDataForSearch): Filter {
  const definitions = getFieldDefinitions(data);
  // A field belongs to the profile if it's a general profile field or if its identifier is among
  // the custom profile fields. Everything else counts as a field of the advertisement.
  const isProfileOrUserField = ({ field }: CustomFieldValue) =>
    isAnyProfileField(field) ||
    EntityHelper.findByKey(data.customProfileFields, EntityHelper.getIdentifier(field)) !== null;
  return formFilter(definitions, {
    // Prefers the values kept by the last write. An empty list counts too, so cleared fields stay
    // cleared. Only if nothing was written yet are the values rebuilt from the two lists of
    // parameters.
    read: () =>
      query.fieldsForSearch ??
      fromSearchParams([...(query.customFields ?? []), ...(query.profileFields ?? [])], definitions),
    write: (values) => {
      query.fieldsForSearch = values;
      // This line and the next use one test and its negation, so each value lands in exactly one
      // list. A profile field and an advertisement field, for example, give one entry in each.
      query.profileFields = toSearchParams(values.filter(isProfileOrUserField));
      query.customFields = toSearchParams(values.filter((value) => !isProfileOrUserField(value)));
    },
  });
}

function getFieldDefinitions(data: AdDataForSearch): CustomField[] {
  const {
    basicProfileFields = [],
    customProfileFields = [],
    customFields = [],
    addressFieldsInSearch,
  } = data;
  // Profile fields are added whether or not the search lists name them. Custom fields of the
  // advertisement aren't, so their keys must come from fieldsInBasicSearch or
  // fieldsInAdvancedSearch.
  const keys = present([
    ...(data.fieldsInBasicSearch ?? []),
    ...(data.fieldsInAdvancedSearch ?? []),
    ...basicProfileFields.map(({ field }) => field),
    ...customProfileFields.map(EntityHelper.getInternalNameOrId),
  ]);
  // A key can come from several sources, and the set keeps its first position. For example, the
  // keys a, b from the basic search and b from the profile fields give a, b, so b appears once in
  // the form.
  return getProfileFieldDefinitions([...new Set(keys)], {
    customFields: [...customProfileFields, ...customFields],
    profileFields: basicProfileFields,
    addressFieldsInSearch,
  });
}
