import type { Entity } from '@/rest/model/common/Entity';
import type { User } from '@/rest/model/users/User';
import type { Maybe } from '@/utils/Maybe';
import { isBlank, isNumeric, trimToEmpty } from '@/utils/MobileUtils';

type Text = Maybe<string>;

/** The properties that identify an entity of the server. Entities that the application creates have no id. */
export type Identified = Pick<Entity, 'id' | 'internalName'>;

/** Compares and finds entities of the server. */
export const EntityHelper = {
  getIdentifier: (entity: Maybe<Identified>): string | null => firstPresent(entity?.id, entity?.internalName),

  /** The key of a custom field's value: unlike other keys, it is the internal name rather than the id. */
  getInternalNameOrId: (entity: Maybe<Identified>): string | null =>
    firstPresent(entity?.internalName, entity?.id),

  equalsNotBlank,

  areSame: (one: Maybe<Identified>, other: Maybe<Identified>): boolean =>
    one && other
      ? equalsNotBlank(one.id, other.id) || equalsNotBlank(one.internalName, other.internalName)
      : !one && !other,

  haveSameId: (one: Maybe<Identified>, other: Maybe<Identified>): boolean =>
    one && other ? equalsNotBlank(one.id, other.id) : !one && !other,

  /** For comparing options: two entities without any identifier are equal, too. */
  areEquals: (one: Maybe<Identified>, other: Maybe<Identified>): boolean =>
    one && other ? EntityHelper.getIdentifier(one) === EntityHelper.getIdentifier(other) : !one && !other,

  indexOf: (entities: Maybe<readonly Maybe<Identified>[]>, entity: Maybe<Identified>): number =>
    (entities ?? []).findIndex((element) => EntityHelper.areEquals(element, entity)),

  /** @param cut true compares only what follows the key's last dot */
  matches(key: Text, entity: Maybe<Identified>, cut = false): boolean {
    if (isBlank(key)) return false;
    const name = cut ? afterLastDot(key) : key;
    return name === entity?.id || name === entity?.internalName;
  },

  matchesAny: (keys: Maybe<readonly Text[]>, entity: Maybe<Identified>): boolean =>
    (keys ?? []).some((key) => EntityHelper.matches(key, entity)),

  /** The entities that match one of the keys, in the order of the entities. */
  filterByKeys: <T extends Identified>(entities: Maybe<readonly T[]>, keys: Maybe<readonly Text[]>): T[] =>
    (entities ?? []).filter((entity) => EntityHelper.matchesAny(keys, entity)),

  findByKey: <T extends Identified>(entities: Maybe<readonly T[]>, key: Text): T | null =>
    entities?.find((entity) => EntityHelper.matches(key, entity)) ?? null,

  withPrefix,

  /** Identifies a user in the paths of requests. */
  getUserKey(user: Maybe<User>): string | null {
    if (!user) return null;
    if (!isBlank(user.id)) return user.id ?? null;
    if (!isBlank(user.locator)) return withPrefix(user.locator, user.locatorPrincipal?.value);
    const { principal, principalType } = user;
    return withPrefix(isBlank(principalType) ? markNumber(principal) : principal, principalType);
  },
};

function firstPresent(first: Text, second: Text): string | null {
  return (isBlank(first) ? second : first) ?? null;
}

function equalsNotBlank(one: Text, other: Text): boolean {
  return !isBlank(one) && one === other;
}

function afterLastDot(text: Text): Text {
  return text?.slice(text.lastIndexOf('.') + 1);
}

function withPrefix(value: Text, prefix: Text): string | null {
  if (isBlank(value)) return null;
  return isBlank(prefix) ? (value ?? null) : `${prefix}:${value}`;
}

/** Puts an apostrophe before a principal that is a number, since the server reads a bare number as an id. */
function markNumber(principal: Text): Text {
  const unsigned = principal?.replace(/^[+-]/, '');
  const number = trimToEmpty(unsigned);
  return isNumeric(number) ? `'${number}` : unsigned;
}
