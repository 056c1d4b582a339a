import { AddressDistance } from '@/client/model/AddressDistance';
import { formFilter } from '@/client/ui/filters/customFieldsFilter';
import type { Filter } from '@/client/ui/filters/Filter';
import { fieldFilter } from '@/client/ui/filters/Filter';
import { MobilePermissions } from '@/client/utils/access/MobilePermissions';
import { getProfileFieldDefinitions } from '@/client/utils/customFields/profileDefinitions';
import { isAnyProfileField } from '@/client/utils/customFields/profileFields';
import { fromSearchParams, toSearchParams } from '@/client/utils/customFields/searchParams';
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { HierarchyHelper } from '@/client/utils/entities/HierarchyHelper';
import { formatter } from '@/client/utils/format/MobileFormatter';
import { toNumber } from '@/client/utils/store/values';
import { message } from '@/client/utils/text/TranslationHelper';
import { present } from '@/client/widgets/core/parts';
import { UserAutoCompleteField } from '@/client/widgets/fields/autocomplete/UserAutoCompleteField';
import { BooleanField } from '@/client/widgets/fields/choice/BooleanField';
import { DistanceField } from '@/client/widgets/fields/numbers/DistanceField';
import { HierarchyResolver } from '@/client/widgets/fields/selection/HierarchyResolver';
import { MultiSelectionField } from '@/client/widgets/fields/selection/MultiSelectionField';
import type { CustomField, CustomFieldValue } from '@/rest/model/common/CustomField';
import { AdAddressResultEnum, MobileAppOperationEnum } from '@/rest/model/enums';
import type { AdDataForSearch, AdQuery } from '@/rest/model/marketplace/AdSearch';
import type { Group } from '@/rest/model/users/Group';
import { isBlank } from '@/utils/MobileUtils';
import { createCurrencyField, createKindField, standingForAll } from '../choices';

// The filters that only the search for advertisements has. Each is null where the server offers no such choice.

/** Names the seller to whom the search is bound; it can't be changed or cleared. */
export function publisherFilter({ user }: AdQuery): Filter | null {
  if (!user) return null;
  const label = message('MARKETPLACE.publisher');
  const field = new UserAutoCompleteField({ label });
  // Users may look at their own advertisements, too.
  field.getSearchParams().usersToExclude = [];
  return {
    addTo: (form) => form.add(field),
    read: () =>
      field.getValue()
        ? undefined
        : field.selectUserByIdentifierAndRun(user, false, () => field.setReadOnly()),
    write() {},
    clear() {},
    isSet: () => false,
    describe: () => [[label, formatter().formatDisplayName(field.getValue()) || '.']],
  };
}

export function favoritesFilter(query: AdQuery): Filter | null {
  if (!MobilePermissions.hasPermission(MobileAppOperationEnum.AD_FAVORITES)) return null;
  return fieldFilter(new BooleanField(), {
    label: message('MARKETPLACE.showFavorites'),
    read: () => !isBlank(query.favoriteFor),
    write: (isTicked) => {
      query.favoriteFor = isTicked ? 'self' : null;
    },
    describe: (isTicked) => (isTicked ? formatter().formatBoolean(true) : null),
  });
}

export function kindFilter(query: AdQuery, { visibleKinds = [] }: AdDataForSearch): Filter | null {
  if (visibleKinds.length < 2) return null;
  return fieldFilter(createKindField(visibleKinds), {
    label: message('MARKETPLACE.type'),
    read: () => query.kind ?? null,
    write: (kind) => {
      query.kind = kind;
    },
    describe: (kind) => formatter().formatAdKind(kind),
  });
}

export function currencyFilter(query: AdQuery, { currencies = [] }: AdDataForSearch): Filter | null {
  if (currencies.length < 2) return null;
  return fieldFilter(standingForAll(createCurrencyField(currencies, true)), {
    label: message('MARKETPLACE.currency'),
    read: () => EntityHelper.findByKey(currencies, query.currency),
    write: (currency) => {
      query.currency = EntityHelper.getIdentifier(currency);
    },
    describe: (currency) => formatter().formatName(currency),
  });
}

export function distanceFilter(
  query: AdQuery,
  { searchByDistanceData: data }: AdDataForSearch,
): Filter | null {
  if (!data) return null;
  const field = new DistanceField(data);
  const filter = fieldFilter(field, {
    label: message('UI.distance'),
    read: () =>
      AddressDistance.of(
        toNumber(query.maxDistance),
        EntityHelper.findByKey(data.addresses, query.addressId),
      ),
    write: (distance) => {
      const { maxDistance = null, address } = distance ?? {};
      query.maxDistance = maxDistance;
      query.addressResult = maxDistance === null ? null : AdAddressResultEnum.NEAREST;
      query.addressId = address?.location && address.id;
      query.latitude = address?.location?.latitude;
      query.longitude = address?.location?.longitude;
    },
    describe: (distance) => formatter().formatDistanceFilter(distance, distance?.address, data.distanceUnit),
  });
  return { ...filter, isSet: () => field.getValue() !== null };
}

export function groupsFilter(query: AdQuery, data: AdDataForSearch): Filter | null {
  const options = HierarchyHelper.getGroupItems(data.groups);
  if (options.length === 0 || query.user) return null;
  const field = new MultiSelectionField({
    options,
    resolver: new HierarchyResolver<Group>(true),
    isClearable: true,
  });
  const getGroups = () => (field.getValue() ?? []).map(({ entity }) => entity);
  const filter = fieldFilter(field, {
    label: message('USERS.groups'),
    read: () => HierarchyHelper.filterByKeys(options, query.groups),
    write: () => {
      query.groups = getGroups().map(EntityHelper.getIdentifier);
    },
    describe: (chosen) => (chosen?.length === options.length ? null : formatter().formatNames(getGroups())),
  });
  return { ...filter, isSet: () => getGroups().length > 0 };
}

/** The fields of the publisher's profile and those of advertisements: one form, two lists in the query. */
export function fieldsFilter(query: AdQuery, data: AdDataForSearch): Filter {
  const definitions = getFieldDefinitions(data);
  const isProfileOrUserField = ({ field }: CustomFieldValue) =>
    isAnyProfileField(field) ||
    EntityHelper.findByKey(data.customProfileFields, EntityHelper.getIdentifier(field)) !== null;
  return formFilter(definitions, {
    read: () =>
      query.fieldsForSearch ??
      fromSearchParams([...(query.customFields ?? []), ...(query.profileFields ?? [])], definitions),
    write: (values) => {
      query.fieldsForSearch = values;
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
  const keys = present([
    ...(data.fieldsInBasicSearch ?? []),
    ...(data.fieldsInAdvancedSearch ?? []),
    ...basicProfileFields.map(({ field }) => field),
    ...customProfileFields.map(EntityHelper.getInternalNameOrId),
  ]);
  return getProfileFieldDefinitions([...new Set(keys)], {
    customFields: [...customProfileFields, ...customFields],
    profileFields: basicProfileFields,
    addressFieldsInSearch,
  });
}
