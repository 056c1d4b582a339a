/*
 * Sets up the filters for searching contacts: keywords, custom fields and the order. The
 * constructor only describes them; `PeopleFiltersPanel` builds them, and they write what the user
 * enters into the given `query`.
 */
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { ContactOrderByEnum } from '@/rest/model/enums';
import type { ContactQuery, ContactsDataForSearch } from '@/rest/model/users/Contact';
import { ContactOrderByEnumTranslationHandler } from './orderByTranslationHandlers';
import { fieldsFilter, PeopleFiltersPanel } from './PeopleFiltersPanel';

const { RELEVANCE, ALPHABETICALLY_ASC, ALPHABETICALLY_DESC } = ContactOrderByEnum;

export class ContactSearchFiltersPanel extends PeopleFiltersPanel<ContactOrderByEnum, ContactQuery> {
  constructor(query: ContactQuery, { customFields, fieldsInSearch }: ContactsDataForSearch) {
    // Inputs exist just for the fields listed in `fieldsInSearch`. The full `customFields` is
    // passed as well, since `fieldsFilter` checks against it which values may enter the query.
    const offered = EntityHelper.filterByKeys(customFields, fieldsInSearch);
    super(query, {
      hasKeywords: true,
      filters: [fieldsFilter(query, 'customFields', offered, customFields)],
      orders: [RELEVANCE, ALPHABETICALLY_ASC, ALPHABETICALLY_DESC],
      orderTexts: ContactOrderByEnumTranslationHandler,
    });
  }
}
