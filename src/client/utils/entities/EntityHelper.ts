import type { Entity } from '@/rest/model/common/Entity';
import type { User } from '@/rest/model/users/User';
import type { Maybe } from '@/utils/Maybe';
import { isBlank, isNumeric, trimToEmpty } from '@/utils/MobileUtils';

type Text = Maybe<string>;

/** What tells things of the server apart. Things that the application makes have no id. */
export type Identified = Pick<Entity, 'id' | 'internalName'>;

/** Compares and finds things of the server. */
export const EntityHelper = {
  getIdentifier: (entity: Maybe<Identified>): string | null => firstPresent(entity?.id, entity?.internalName),

  /** The key of a custom field's value: unlike all others it prefers the name. */
  getInternalNameOrId: (entity: Maybe<Identified>): string | null =>
    firstPresent(entity?.internalName, entity?.id),

  equalsNotBlank,

  areSame: (one: Maybe<Identified>, other: Maybe<Identified>): boolean =>
    one && other
      ? equalsNotBlank(one.id, other.id) || equalsNotBlank(one.internalName, other.internalName)
      : !one && !other,

  haveSameId: (one: Maybe<Identified>, other: Maybe<Identified>): boolean =>
    one && other ? equalsNotBlank(one.id, other.id) : !one && !other,

  /** For choices: two entities without any identifier are equal, too. */
  areEquals: (one: Maybe<Identified>, other: Maybe<Identified>): boolean =>
    one && other ? EntityHelper.getIdentifier(one) === EntityHelper.getIdentifier(other) : !one && !other,

  indexOf: (entities: Maybe<readonly Maybe<Identified>[]>, entity: Maybe<Identified>): number =>
    (entities ?? []).findIndex((element) => EntityHelper.areEquals(element, entity)),

  /** @param cut only what follows the key's last dot counts */
  matches(key: Text, entity: Maybe<Identified>, cut = false): boolean {
    if (isBlank(key)) return false;
    const name = cut ? afterLastDot(key) : key;
    return name === entity?.id || name === entity?.internalName;
  },

  matchesAny: (keys: Maybe<readonly Text[]>, entity: Maybe<Identified>): boolean =>
    (keys ?? []).some((key) => EntityHelper.matches(key, entity)),

  /** In the order of the entities. */
  filterByKeys: <T extends Identified>(entities: Maybe<readonly T[]>, keys: Maybe<readonly Text[]>): T[] =>
    (entities ?? []).filter((entity) => EntityHelper.matchesAny(keys, entity)),

  findByKey: <T extends Identified>(entities: Maybe<readonly T[]>, key: Text): T | null =>
    entities?.find((entity) => EntityHelper.matches(key, entity)) ?? null,

  withPrefix,

  /** Names a user in the paths of requests. */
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

/** The server reads a bare number as an id. */
function markNumber(principal: Text): Text {
  const unsigned = principal?.replace(/^[+-]/, '');
  const number = trimToEmpty(unsigned);
  return isNumeric(number) ? `'${number}` : unsigned;
}
