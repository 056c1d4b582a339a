import { formatter } from '@/client/utils/format/MobileFormatter';
import type { TransactionReference } from '@/rest/model/banking/Transaction';
import type { CustomFieldValue } from '@/rest/model/common/CustomField';
import type { Entity } from '@/rest/model/common/Entity';
import type { LinkedEntityTypeEnum } from '@/rest/model/enums';
import type { Maybe } from '@/utils/Maybe';

type Text = string | undefined;

/** An entity of any kind that a field can link to. */
export type LinkedEntity = Entity & TransactionReference;

interface LinkedEntityKind {
  /** The property of the field's value that holds the entity. */
  readonly member: 'adValue' | 'recordValue' | 'transactionValue' | 'transferValue' | 'userValue';
  /** The property of the field that lists the entities to choose from. */
  readonly list: 'adValues' | 'recordValues' | 'transactionValues' | 'transferValues' | 'userValues';
  create(id: Text, display: Text): LinkedEntity;
  fromReference(id: Text, name: Text): LinkedEntity;
}

const createTransaction = (id: Text, display: Text) => ({ id, transactionNumber: id, display });
const toTransaction = (id: Text, transactionNumber: Text) => ({ id, transactionNumber });

export const LINKED_ENTITIES: Readonly<Record<LinkedEntityTypeEnum, LinkedEntityKind>> = {
  advertisement: {
    member: 'adValue',
    list: 'adValues',
    create: (id, name) => ({ id, name }),
    fromReference: (id, name) => ({ id, name }),
  },
  record: {
    member: 'recordValue',
    list: 'recordValues',
    create: (id, display) => ({ id, display }),
    fromReference: (id) => ({ id }),
  },
  transaction: {
    member: 'transactionValue',
    list: 'transactionValues',
    create: createTransaction,
    fromReference: toTransaction,
  },
  transfer: {
    member: 'transferValue',
    list: 'transferValues',
    create: createTransaction,
    fromReference: toTransaction,
  },
  user: {
    member: 'userValue',
    list: 'userValues',
    create: (id, display) => ({ id, display }),
    fromReference: (id, display) => ({ id, display }),
  },
};

/** Some responses hold only a reference to the entity, in `linkedEntityValue` instead of the property for its kind. */
function readEntity(value: Maybe<CustomFieldValue>, type: LinkedEntityTypeEnum): LinkedEntity | null {
  const { member, fromReference } = LINKED_ENTITIES[type];
  const reference = value?.linkedEntityValue;
  return value?.[member] ?? (reference ? fromReference(reference.id, reference.name) : null);
}

export const getAdValue = (value: Maybe<CustomFieldValue>) => readEntity(value, 'advertisement');
export const getRecordValue = (value: Maybe<CustomFieldValue>) => readEntity(value, 'record');
export const getTransactionValue = (value: Maybe<CustomFieldValue>) => readEntity(value, 'transaction');
export const getTransferValue = (value: Maybe<CustomFieldValue>) => readEntity(value, 'transfer');
export const getUserValue = (value: Maybe<CustomFieldValue>) => readEntity(value, 'user');

/** The entity that a value links to. Null without one, and for an unknown kind, which a newer server may send. */
export function getLinkedEntity(value: Maybe<CustomFieldValue>): LinkedEntity | null {
  if (!value?.field) return null;
  const { linkedEntityType: type } = value.field;
  if (!type) return value.linkedEntityValue ?? null;
  return type in LINKED_ENTITIES ? readEntity(value, type) : null;
}

/** Writes the entity into the given value. */
export function setLinkedEntityValue(
  id: Text,
  display: Text,
  value: CustomFieldValue,
  type: LinkedEntityTypeEnum,
): void {
  const { member, create } = LINKED_ENTITIES[type];
  Object.assign(value, { [member]: create(id, display) });
}

/** The part of a chosen entity that a search filter stores. */
export function toEntityReference(entity: Entity): Entity {
  return { id: entity.id, name: formatter().formatDisplayName(entity) };
}
