import type { Entity } from '@/rest/model/common/Entity';
import type { GeographicalCoordinate } from '@/rest/model/users/Address';
import type { Decimal } from '@/utils/Decimal';
import { found } from '../http/refusals';

/** Finds an entity by its id or internal name. */
export function findByKey<T extends Entity>(
  all: readonly T[],
  key: string | null | undefined,
): T | undefined {
  return key ? all.find(({ id, internalName }) => id === key || internalName === key) : undefined;
}

/** Like `findByKey`, but throws a 404 when nothing is found. */
export function getByKey<T extends Entity>(
  all: Iterable<T>,
  key: string | null | undefined,
  entityType: string,
): T {
  return found(findByKey([...all], key), entityType);
}

const fold = (text: string) => text.normalize('NFD').replace(/\p{M}/gu, '').toLowerCase();

/** Whether each keyword is in one of the texts, whatever its case and accents. True without keywords. */
export function hasKeywords(
  keywords: string | null | undefined,
  ...texts: (string | null | undefined)[]
): boolean {
  if (!keywords) return true;
  const searched = fold(texts.join(' '));
  return fold(keywords)
    .split(/\s+/)
    .every((word) => searched.includes(word));
}

export function isInRange(amount: Decimal, [min, max]: readonly (Decimal | null)[]): boolean {
  return (!min || amount.compareTo(min) >= 0) && (!max || amount.compareTo(max) <= 0);
}

/** A filter without choices lets everything pass. */
export function isAmong<T>(value: T, chosen: readonly T[]): boolean {
  return chosen.length === 0 || chosen.includes(value);
}

const KILOMETERS_PER_DEGREE = 111.2;

/** Calculates as on a flat map, which is accurate enough within a region. */
export function kilometersBetween(
  from: { readonly latitude?: number | null; readonly longitude?: number | null },
  { latitude = 0, longitude = 0 }: GeographicalCoordinate,
): number {
  const north = latitude - (from.latitude ?? 0);
  const east = (longitude - (from.longitude ?? 0)) * Math.cos((latitude * Math.PI) / 180);
  return Math.hypot(north, east) * KILOMETERS_PER_DEGREE;
}
