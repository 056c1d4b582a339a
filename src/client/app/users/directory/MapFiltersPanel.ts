/*
 * Keeps the map's filters in one custom field form and turns them into a query. Keywords and
 * groups are made into fields without an id, so that the form treats them like profile fields, and
 * are taken out again when the query is built. The values last applied are held apart from those
 * in the form: apply() stores them, and showApplied() puts them back. A caller that wants to keep
 * the user's entries must therefore apply them before it resets the form.
 */
import { fromSearchParams, toSearchParams } from '@/client/utils/customFields/searchParams';
import { message } from '@/client/utils/text/TranslationHelper';
import { ActionButton } from '@/client/widgets/buttons/ActionButton';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { present } from '@/client/widgets/core/parts';
import { CustomFieldSearchForm } from '@/client/widgets/fields/custom/CustomFieldSearchForm';
import { column } from '@/client/widgets/forms/column';
import { FormPanel } from '@/client/widgets/forms/FormPanel';
import type { CustomField, CustomFieldValue } from '@/rest/model/common/CustomField';
import type { DataForMapSearch, UserQuery } from '@/rest/model/users/UserSearch';
import { getProfileFilterFields } from '../search/getProfileFilterFields';

const KEYWORDS = 'keywords.field';
const GROUPS = 'groups.field';

export interface MapFilterHandlers {
  readonly onSearch: () => void;
  readonly onFindNearMe: () => void;
}

/** The filters of the map. In the form, keywords and groups are two additional custom fields. */
export class MapFiltersPanel extends AbstractWidget {
  private readonly form: CustomFieldSearchForm;
  private readonly clearButton = new ActionButton({
    key: 'UI.clearSelection',
    isSecondary: true,
    // Empties the form but not the applied values, so showApplied() can still bring them back.
    onTap: () => this.show([]),
  });
  /** The filter values of the last search, whose markers the map shows. */
  private applied: readonly CustomFieldValue[];

  constructor(data: DataForMapSearch, { onSearch, onFindNearMe }: MapFilterHandlers) {
    super();
    const panel = new FormPanel().addFormStyle('smallSpace');
    const definitions = [...getOwnFields(data), ...getProfileFilterFields(data)];
    this.form = new CustomFieldSearchForm(panel);
    this.form.setChangeHandler(() => this.updateClearButton());
    this.form.setInstantChangeHandler(() => this.updateClearButton());
    // The fields must exist before showApplied() below fills them with values.
    this.form.setFields(definitions);
    this.applied = fromSearchParams(data.query?.profileFields, definitions);
    this.showApplied();
    const buttons = new ActionPanel(
      { key: 'UI.search', onTap: onSearch },
      { key: 'UI.findNearMe', isSecondary: true, onTap: onFindNearMe },
      this.form.getFields().length > 0 && this.clearButton,
    );
    this.initWidget(column(panel, buttons));
  }

  /** Reverts the changes that were made since the last search. */
  showApplied(): void {
    this.show(this.applied);
  }

  /** Remembers the values of the fields as those of the current search, and returns the query for them. */
  apply(): UserQuery {
    this.applied = this.form.getValues() ?? [];
    // Requires that the field has no id, so a profile field that happens to have the same internal
    // name isn't taken for one of the two.
    const findOwn = (name: string) =>
      this.applied.find(({ field }) => !field?.id && field?.internalName === name);
    const [keywords, groups] = [findOwn(KEYWORDS), findOwn(GROUPS)];
    // A filter without a value becomes undefined, which clears the former one when the page
    // assigns this result to its query. Groups without an id are dropped: ids 3, none and 5 give
    // [3, 5]. The two own values are kept out of profileFields, as they have properties of their
    // own.
    return {
      keywords: keywords?.stringValue,
      groups: groups?.enumeratedValues?.flatMap(({ id }) => id ?? []),
      profileFields: toSearchParams(this.applied.filter((value) => value !== keywords && value !== groups)),
    };
  }

  private show(values: readonly CustomFieldValue[]): void {
    this.form.setValues(values);
    this.updateClearButton();
  }

  private updateClearButton(): void {
    // Disabled if the form gives no values or an empty list.
    this.clearButton.setEnabled(Boolean(this.form.getValues()?.length));
  }
}

function getOwnFields({ allowKeywords, groups = [] }: DataForMapSearch): CustomField[] {
  // A condition that is false leaves its field out. Groups need at least two entries, since a
  // single one offers no choice.
  return present<CustomField>([
    allowKeywords && {
      internalName: KEYWORDS,
      name: message('USERS.keywords'),
      type: 'string',
      control: 'text',
    },
    groups.length > 1 && {
      internalName: GROUPS,
      name: message('USERS.groups'),
      type: 'multiSelection',
      control: 'multiSelection',
      possibleValues: groups.map(({ id, name }) => ({ id, value: name })),
    },
  ]);
}
