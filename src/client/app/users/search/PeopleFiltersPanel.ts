import { orderFilter } from '@/client/ui/filters/choiceFilters';
import { formFilter } from '@/client/ui/filters/customFieldsFilter';
import type { Filter, Having } from '@/client/ui/filters/Filter';
import { FilterListPanel } from '@/client/ui/filters/FilterListPanel';
import { textFilter } from '@/client/ui/filters/valueFilters';
import { isAnyProfileField } from '@/client/utils/customFields/profileFields';
import { fromSearchParams, toSearchParams } from '@/client/utils/customFields/searchParams';
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import type { TranslationHandler } from '@/client/utils/text/translationHandler';
import type { Optional } from '@/client/widgets/core/parts';
import { TextField } from '@/client/widgets/fields/text/TextField';
import type { CustomField, CustomFieldValue } from '@/rest/model/common/CustomField';

type PeopleQuery<Order> = Having<'keywords', string> & Having<'orderBy', Order>;

interface PeopleFilters<Order extends string> {
  readonly hasKeywords: boolean;
  readonly filters: readonly Optional<Filter>[];
  readonly orders: readonly Order[];
  readonly orderTexts: TranslationHandler<Order>;
}

/** What the filters of users and of contacts share: keywords at the top, and the order at the end. */
export abstract class PeopleFiltersPanel<
  Order extends string,
  Query extends PeopleQuery<Order>,
> extends FilterListPanel<Query> {
  private readonly keywords: TextField | null;

  constructor(query: Query, { hasKeywords, filters, orders, orderTexts }: PeopleFilters<Order>) {
    const keywords = hasKeywords ? new TextField() : null;
    super(query, [
      keywords && textFilter(query, 'keywords', 'MARKETPLACE.keywords', keywords),
      ...filters,
      // A chosen order alone doesn't show the button that clears the filters.
      { ...orderFilter(query, 'USERS.orderBy', orders, orderTexts), isSet: () => false },
    ]);
    this.keywords = keywords;
  }

  getKeywords(): string {
    return this.keywords?.getText() ?? '';
  }

  /** Does nothing if keywords aren't allowed. */
  setKeywords(text: string): void {
    if (!this.keywords) return;
    this.keywords.setText(text);
    this.query.keywords = text;
    this.updateClearButton();
  }
}

/** Filters by fields of the profile or the contact. `member` names the query's property for the chosen values. */
export function fieldsFilter<Member extends string>(
  query: Having<NoInfer<Member>, readonly string[]>,
  member: Member,
  offered: readonly CustomField[],
  customFields: readonly CustomField[] | undefined,
): Filter {
  const isProfileOrUserField = ({ field }: CustomFieldValue) =>
    isAnyProfileField(field) || EntityHelper.indexOf(customFields, field) >= 0;
  return formFilter(offered, {
    read: () => fromSearchParams(query[member], offered),
    write: (values) => {
      query[member] = toSearchParams(values.filter(isProfileOrUserField));
    },
  });
}
