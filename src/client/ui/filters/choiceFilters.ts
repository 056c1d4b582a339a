/*
 * Builds search filters whose value is picked with a tick box, a list or radio buttons. Each one
 * joins a field to functions that fill it from the caller's query and write the choice back, which
 * changes that query object in place. fieldFilter supplies the common behaviour, and filters with
 * several choices share selectionFilter, which also leaves out headings. The text from describe
 * has a second role: unless a filter replaces isSet, a blank text means that it isn't set.
 */
import type { HierarchyItem } from '@/client/model/HierarchyItem';
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { HierarchyHelper } from '@/client/utils/entities/HierarchyHelper';
import { formatter } from '@/client/utils/format/MobileFormatter';
import { TransferDirectionEnumTranslationHandler } from '@/client/utils/text/bankingTranslationHandlers';
import type { PlainKey } from '@/client/utils/text/KeyArguments';
import { message } from '@/client/utils/text/TranslationHelper';
import type { TranslationHandler } from '@/client/utils/text/translationHandler';
import { BooleanField } from '@/client/widgets/fields/choice/BooleanField';
import { RadioButtonGroupField } from '@/client/widgets/fields/choice/RadioButtonGroupField';
import { nameResolver } from '@/client/widgets/fields/selection/entityChoice';
import { HierarchyResolver } from '@/client/widgets/fields/selection/HierarchyResolver';
import { MultiSelectionField } from '@/client/widgets/fields/selection/MultiSelectionField';
import { type OptionResolver, optionResolver } from '@/client/widgets/fields/selection/OptionResolver';
import { SingleSelectionField } from '@/client/widgets/fields/selection/SingleSelectionField';
import type { TransferFilter } from '@/rest/model/banking/SearchData';
import type { Entity } from '@/rest/model/common/Entity';
import { TransferDirectionEnum } from '@/rest/model/enums';
import type { Group } from '@/rest/model/users/Group';
import { type Filter, fieldFilter, type Having } from './Filter';

// Filters whose value is chosen among options.

type Keys<Key = string> = readonly (Key | null)[];

export function tickFilter(label: PlainKey, read: () => boolean, write: (isTicked: boolean) => void): Filter {
  return fieldFilter(new BooleanField(), {
    label,
    read,
    // The field can hold null, for instance after it was cleared. The comparison turns that into
    // false, so the callback gets a real boolean.
    write: (isTicked) => write(isTicked === true),
    // An unticked box has no text, so it neither counts as set nor appears in the summary.
    describe: (isTicked) => (isTicked ? formatter().formatBoolean(true) : null),
  });
}

export function orderFilter<Order extends string>(
  query: Having<'orderBy', NoInfer<Order>>,
  label: PlainKey,
  orders: readonly Order[],
  texts: TranslationHandler<Order>,
): Filter {
  const field = new SingleSelectionField<Order>({
    resolver: optionResolver((order) => texts.translate(order)),
    options: orders,
  });
  return fieldFilter(field, {
    label,
    // An order in the query that isn't among those offered leaves the field empty.
    read: () => orders.find((order) => order === query.orderBy) ?? null,
    write: (order) => {
      query.orderBy = order;
    },
    describe: (order) => texts.translate(order),
  });
}

/** Radio buttons for a few values and "All". */
export function radioFilter<Member extends string, Value extends string>(
  query: Having<NoInfer<Member>, NoInfer<Value>>,
  member: Member,
  label: PlainKey,
  values: readonly Value[],
  texts: TranslationHandler<Value>,
): Filter {
  // Shared by the buttons and the summary. Only the buttons replace a missing text by "All"; the
  // summary gets it as it is, so a value without a text doesn't count as a filter.
  const describe = (value: Value | null) => texts.translate(value);
  const field = new RadioButtonGroupField<Value | null>(member, {
    resolver: optionResolver((value) => describe(value) ?? message('UI.all')),
    options: [null, ...values],
  });
  return fieldFilter(field, {
    label,
    // Undefined and null both select "All", the option whose value is null.
    read: () => query[member] ?? null,
    write: (value) => {
      query[member] = value;
    },
    describe,
  });
}

export function directionFilter(query: Having<'direction', TransferDirectionEnum>): Filter {
  // The order here is the order of the buttons after "All": credit, then debit.
  const directions = [TransferDirectionEnum.CREDIT, TransferDirectionEnum.DEBIT];
  return radioFilter(
    query,
    'direction',
    'ACCOUNTS.direction',
    directions,
    TransferDirectionEnumTranslationHandler,
  );
}

/**
 * Lets the user tick any number of statuses. Without a list from the caller, the constants of the
 * translation handler are offered.
 */
export function statusFilter<Member extends string, Status extends string>(
  query: Having<NoInfer<Member>, Keys<NoInfer<Status>>>,
  member: Member,
  label: PlainKey,
  texts: TranslationHandler<Status>,
  statuses: readonly Status[] = texts.constants,
): Filter {
  return selectionFilter<Status>({
    label,
    options: statuses,
    resolver: optionResolver((status) => texts.translate(status)),
    // Goes through the offered list, not that of the query, so the order is that of the options
    // and a status that isn't offered is dropped: with [A, B, C] offered and [C, X, A] in the
    // query, A and C are ticked. A missing member ticks nothing.
    read: () => statuses.filter((status) => query[member]?.includes(status)),
    write: (chosen) => {
      query[member] = chosen;
    },
  });
}

/** With fewer than two entities there is nothing to choose: the field is hidden, and keeps the value of the query. */
export function entityFilter<Member extends string>(
  query: Having<NoInfer<Member>, Keys>,
  member: Member,
  label: PlainKey,
  entities: readonly Entity[] = [],
): Filter {
  return selectionFilter<Entity>({
    label,
    options: entities,
    isHidden: entities.length < 2,
    resolver: nameResolver(),
    // The query holds keys while the field holds entities, so reading looks the entities up and
    // writing maps them back to identifiers.
    read: () => EntityHelper.filterByKeys(entities, query[member]),
    write: (chosen) => {
      query[member] = chosen.map(EntityHelper.getIdentifier);
    },
  });
}

export function transferFilter(
  query: Having<'transferFilters', Keys>,
  offered: readonly TransferFilter[],
): Filter {
  // Built once, and used both as the options of the field and as the items in which the keys of
  // the query are looked up.
  const options = HierarchyHelper.groupByAccountType(offered);
  return selectionFilter<HierarchyItem<Entity>>({
    label: 'PAYMENTS.transferFilter',
    options,
    resolver: new HierarchyResolver(),
    // An item that can't be selected is left out even if a key matches it, so reading never ticks
    // one.
    read: () =>
      HierarchyHelper.filterByKeys(options, query.transferFilters).filter(({ selectable }) => selectable),
    write: (chosen) => {
      query.transferFilters = chosen.map(({ entity }) => EntityHelper.getIdentifier(entity));
    },
  });
}

/** Null without groups. When all groups are chosen, the summary doesn't list them. */
export function groupsFilter(
  query: Having<'groups', Keys>,
  groups: readonly Group[] | undefined,
): Filter | null {
  const options = HierarchyHelper.getGroupItems(groups);
  if (options.length === 0) return null;
  const field = new MultiSelectionField({
    options,
    resolver: new HierarchyResolver<Group>(true),
    isClearable: true,
  });
  // Gives write, describe and isSet the same view of the field: plain groups instead of hierarchy
  // items, and an empty list for null.
  const getGroups = () => (field.getValue() ?? []).map(({ entity }) => entity);
  const filter = fieldFilter(field, {
    label: 'USERS.groups',
    read: () => HierarchyHelper.filterByKeys(options, query.groups),
    // A group without an identifier is left out, because flatMap drops the empty array:
    // identifiers ['7', null] are written as ['7'].
    write: () => {
      query.groups = getGroups().flatMap((group) => EntityHelper.getIdentifier(group) ?? []);
    },
    // With 3 of 3 items ticked the text is null; with 2 of 3 the names are listed.
    describe: (chosen) => (chosen?.length === options.length ? null : formatter().formatNames(getGroups())),
  });
  // The isSet of fieldFilter goes by the text, and would report a choice of all groups as not set.
  // Counting the groups keeps it true with 3 of 3 ticked, although the summary then stays empty.
  return { ...filter, isSet: () => getGroups().length > 0 };
}

/**
 * What differs between the filters with several choices. The write function receives the chosen
 * options without headings, so it needn't remove them.
 */
interface Selection<Option> {
  readonly label: PlainKey;
  readonly options: readonly Option[];
  readonly resolver: OptionResolver<Option>;
  readonly isHidden?: boolean;
  readonly read: () => readonly Option[];
  readonly write: (chosen: readonly Option[]) => void;
}

function selectionFilter<Option>({
  label,
  options,
  resolver,
  isHidden,
  read,
  write,
}: Selection<Option>): Filter {
  const field = new MultiSelectionField({ options, resolver, isClearable: true });
  // Hiding changes only what is displayed: the filter still reads, writes and describes its value.
  field.setVisible(!isHidden);
  // A heading is ticked along with all options under it, but isn't an option itself.
  const withoutHeadings = (ticked: readonly Option[] | null) =>
    (ticked ?? []).filter((option) => resolver.isEnabled(option));
  return fieldFilter(field, {
    label,
    read,
    write: (ticked) => write(withoutHeadings(ticked)),
    // Nothing ticked, or headings alone, gives an empty string, which makes the filter count as
    // not set.
    describe: (ticked) =>
      withoutHeadings(ticked)
        .map((option) => resolver.getText(option))
        .join(', '),
  });
}
