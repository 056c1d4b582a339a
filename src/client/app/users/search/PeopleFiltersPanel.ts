import { SearchFiltersPanel } from '@/client/ui/panels/SearchFiltersPanel';
import { isAnyProfileField } from '@/client/utils/customFields/profileFields';
import { fromSearchParams, toSearchParams } from '@/client/utils/customFields/searchParams';
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { formatter } from '@/client/utils/format/MobileFormatter';
import { message } from '@/client/utils/text/TranslationHelper';
import type { TranslationHandler } from '@/client/utils/text/translationHandler';
import { type Optional, present } from '@/client/widgets/core/parts';
import { CustomFieldSearchForm } from '@/client/widgets/fields/custom/CustomFieldSearchForm';
import type { Field } from '@/client/widgets/fields/Field';
import { optionResolver } from '@/client/widgets/fields/selection/OptionResolver';
import { SingleSelectionField } from '@/client/widgets/fields/selection/SingleSelectionField';
import { TextField } from '@/client/widgets/fields/text/TextField';
import type { CustomField, CustomFieldValue } from '@/rest/model/common/CustomField';
import { isBlank } from '@/utils/MobileUtils';

interface PeopleQuery<Order> {
  keywords?: string | null;
  orderBy?: Order | null;
}

interface PeopleFilters<Order extends string> {
  readonly hasKeywords: boolean;
  readonly definitions: readonly CustomField[];
  readonly orders: readonly Order[];
  readonly orderTexts: TranslationHandler<Order>;
}

export type SummaryRow = readonly [label: string, text: string];

/** What the filters of users and of contacts share: keywords at the top, then fields, and the order at the end. */
export abstract class PeopleFiltersPanel<
  Order extends string,
  Query extends PeopleQuery<Order>,
  Data extends { readonly customFields?: readonly CustomField[] },
> extends SearchFiltersPanel<Query, Data> {
  private readonly keywords: TextField | null;
  private readonly customFields = new CustomFieldSearchForm(this.fieldsForm);
  private readonly orderBy: SingleSelectionField<Order>;

  constructor(
    query: Query,
    data: Data,
    private readonly filters: PeopleFilters<Order>,
  ) {
    super(query, data);
    this.keywords = filters.hasKeywords ? new TextField(message('MARKETPLACE.keywords')) : null;
    this.orderBy = new SingleSelectionField<Order>({
      label: message('USERS.orderBy'),
      resolver: optionResolver((order) => filters.orderTexts.translate(order)),
      options: filters.orders,
    });
  }

  getKeywords(): string {
    return this.keywords?.getText() ?? '';
  }

  /** Counts for nothing where keywords aren't allowed. */
  setKeywords(text: string): void {
    if (!this.keywords) return;
    this.keywords.setText(text);
    this.query.keywords = text;
    this.updateClearButton();
  }

  /** Those that stand between the keywords and the custom fields. */
  protected getOwnFields(): readonly Optional<Field<unknown>>[] {
    return [];
  }

  protected getOwnSummary(): readonly Optional<SummaryRow>[] {
    return [];
  }

  protected override createFields(): void {
    const onChange = () => this.updateClearButton();
    for (const field of present([this.keywords, ...this.getOwnFields()])) {
      this.fieldsForm.add(field);
      field.addChangeHandler(onChange);
    }
    this.keywords?.addInstantChangeHandler(onChange);
    this.customFields.setChangeHandler(onChange);
    this.customFields.setInstantChangeHandler(onChange);
    this.customFields.setFields(this.filters.definitions);
    this.fieldsForm.add(this.orderBy);
  }

  protected override clearFields(): void {
    for (const field of present([this.keywords, ...this.getOwnFields(), this.orderBy])) field.setValue(null);
    this.customFields.clear();
  }

  /** The order is no filter. */
  protected override hasFilters(): boolean {
    return !isBlank(this.getKeywords()) || Boolean(this.customFields.getValues()?.length);
  }

  protected override getFilterSummary(): ReadonlyMap<string, string> {
    const fields = this.customFields
      .getFields()
      .map(
        (field): SummaryRow => [field.getTitle(), formatter().formatCustomFieldValue(field.getValue(), true)],
      );
    return new Map([
      [message('MARKETPLACE.keywords'), this.getKeywords()],
      ...present(this.getOwnSummary()),
      ...fields,
      [message('USERS.orderBy'), this.filters.orderTexts.translate(this.orderBy.getValue()) ?? ''],
    ]);
  }

  protected override readQuery(): void {
    const { keywords, orderBy } = this.query;
    this.keywords?.setText(keywords ?? null);
    this.orderBy.setValue(this.filters.orders.find((order) => order === orderBy) ?? null);
  }

  protected override writeQuery(): void {
    if (this.keywords) this.query.keywords = this.keywords.getText();
    this.query.orderBy = this.orderBy.getValue();
  }

  protected setFieldFilters(texts: readonly string[] | null | undefined): void {
    this.customFields.setValues(fromSearchParams(texts, this.filters.definitions));
  }

  protected getFieldFilters(): string[] | null {
    return toSearchParams(this.customFields.getValues()?.filter((value) => this.isProfileOrUserField(value)));
  }

  private isProfileOrUserField({ field }: CustomFieldValue): boolean {
    return isAnyProfileField(field) || EntityHelper.indexOf(this.searchData?.customFields, field) >= 0;
  }
}
