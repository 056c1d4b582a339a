/*
 * Builds the selection fields and options for categories, kinds and currencies of advertisements.
 * The functions only configure general fields and keep no state, so each call gives a new field or
 * set of options. An empty selection reads "All" where standingForAll was applied, which
 * createKindField does itself.
 */
import type { HierarchyItem } from '@/client/model/HierarchyItem';
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { HierarchyHelper } from '@/client/utils/entities/HierarchyHelper';
import { formatter } from '@/client/utils/format/MobileFormatter';
import { message } from '@/client/utils/text/TranslationHelper';
import { entityChoice } from '@/client/widgets/fields/selection/entityChoice';
import { HierarchyResolver } from '@/client/widgets/fields/selection/HierarchyResolver';
import { optionResolver } from '@/client/widgets/fields/selection/OptionResolver';
import { SingleSelectionField } from '@/client/widgets/fields/selection/SingleSelectionField';
import type { Currency } from '@/rest/model/banking/Currency';
import type { AdKind } from '@/rest/model/enums';
import type { AdCategory } from '@/rest/model/marketplace/AdCategory';

/**
 * The options are items that wrap a category with its place in the hierarchy, so a field's value
 * is the item and not the category.
 */
export type CategoryItem = HierarchyItem<AdCategory>;

/** The options of a field for choosing categories. Categories that have subcategories are headings. */
export function categoryChoice(categories: readonly AdCategory[] | undefined) {
  return {
    options: HierarchyHelper.flatten(categories),
    resolver: new HierarchyResolver<AdCategory>(),
    // Compares the categories inside the items: flattening again makes new items, and a former
    // choice must still match its option.
    comparator: (one: CategoryItem, other: CategoryItem) => EntityHelper.areEquals(one.entity, other.entity),
  };
}

export function createKindField(kinds: readonly AdKind[]): SingleSelectionField<AdKind> {
  const field = new SingleSelectionField<AdKind>({
    label: message('MARKETPLACE.type'),
    resolver: optionResolver((kind) => formatter().formatAdKind(kind)),
    options: kinds,
    isClearable: true,
  });
  // The kind can be cleared, and without one the field stands for all kinds.
  return standingForAll(field);
}

/**
 * The caller decides whether the currency can be cleared. The text for an empty choice isn't set
 * here; a caller who needs "All" passes the field through standingForAll.
 */
export function createCurrencyField(
  currencies: readonly Currency[],
  isClearable: boolean,
): SingleSelectionField<Currency> {
  return new SingleSelectionField<Currency>({
    ...entityChoice(message('MARKETPLACE.currency'), currencies),
    isClearable,
  });
}

/** Without a choice the field reads "All". */
export function standingForAll<O>(field: SingleSelectionField<O>): SingleSelectionField<O> {
  // Changes the given field and returns the same one, so that the call can wrap the creation of a
  // field.
  field.setNoSelectionText(message('UI.all'));
  return field;
}
