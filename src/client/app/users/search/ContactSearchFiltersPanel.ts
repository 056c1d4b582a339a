import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { ContactOrderByEnum } from '@/rest/model/enums';
import type { ContactQuery, ContactsDataForSearch } from '@/rest/model/users/Contact';
import { ContactOrderByEnumTranslationHandler } from './orderByTranslationHandlers';
import { PeopleFiltersPanel } from './PeopleFiltersPanel';

const { RELEVANCE, ALPHABETICALLY_ASC, ALPHABETICALLY_DESC } = ContactOrderByEnum;

export class ContactSearchFiltersPanel extends PeopleFiltersPanel<
  ContactOrderByEnum,
  ContactQuery,
  ContactsDataForSearch
> {
  constructor(query: ContactQuery, data: ContactsDataForSearch) {
    super(query, data, {
      hasKeywords: true,
      definitions: EntityHelper.filterByKeys(data.customFields, data.fieldsInSearch),
      orders: [RELEVANCE, ALPHABETICALLY_ASC, ALPHABETICALLY_DESC],
      orderTexts: ContactOrderByEnumTranslationHandler,
    });
    this.initFilters();
  }

  protected override readQuery(): void {
    super.readQuery();
    this.setFieldFilters(this.query.customFields);
  }

  protected override writeQuery(): void {
    super.writeQuery();
    this.query.customFields = this.getFieldFilters();
  }
}
