/*
 * Creates the autocomplete field that matches the linked entity type of a definition. The type is
 * looked up in a table of factories, and is returned with the new field, so that the caller can
 * convert the picked entity without checking the type again.
 */
import type { LinkedEntity } from '@/client/utils/customFields/linkedEntities';
import type { AbstractAutoCompleteField } from '@/client/widgets/fields/autocomplete/AbstractAutoCompleteField';
import { AdAutoCompleteField } from '@/client/widgets/fields/autocomplete/AdAutoCompleteField';
import { RecordAutoCompleteField } from '@/client/widgets/fields/autocomplete/RecordAutoCompleteField';
import { TransactionAutoCompleteField } from '@/client/widgets/fields/autocomplete/TransactionAutoCompleteField';
import { TransferAutoCompleteField } from '@/client/widgets/fields/autocomplete/TransferAutoCompleteField';
import { UserAutoCompleteField } from '@/client/widgets/fields/autocomplete/UserAutoCompleteField';
import type { CustomField } from '@/rest/model/common/CustomField';
import type { LinkedEntityTypeEnum } from '@/rest/model/enums';
import { UnsupportedFieldError } from './Control';

type EntityField = AbstractAutoCompleteField<LinkedEntity>;

/**
 * The entries are functions, so that each control gets a field of its own. The `Record` type makes
 * the compiler demand an entry for each kind.
 */
const FIELDS: Readonly<Record<LinkedEntityTypeEnum, () => EntityField>> = {
  advertisement: () => new AdAutoCompleteField(),
  record: () => new RecordAutoCompleteField(),
  transaction: () => new TransactionAutoCompleteField(),
  transfer: () => new TransferAutoCompleteField(),
  user: createUserField,
};

/** Creates the search field for the kind of entity that a custom field links to. */
export function createEntityField(definition: CustomField): [field: EntityField, kind: LinkedEntityTypeEnum] {
  const kind = definition.linkedEntityType;
  const create = kind && FIELDS[kind];
  // The second condition covers a kind that is outside the enum at run time, for which the lookup
  // gives undefined.
  if (!kind || !create) throw new UnsupportedFieldError(definition);
  return [create(), kind];
}

/** A custom field can link to any user, including the logged user and users who can no longer log in. */
function createUserField(): UserAutoCompleteField {
  const field = new UserAutoCompleteField();
  // The search parameters are changed in place and not set back, so this relies on getting the
  // object that the field searches with.
  const query = field.getSearchParams();
  query.usersToExclude = [];
  query.statuses = ['active', 'blocked', 'disabled'];
  return field;
}
