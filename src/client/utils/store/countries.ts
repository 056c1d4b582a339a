import { JSONUtils } from '@/rest/model/json/JsonHelper';
import type { Country } from '@/rest/model/users/Country';
import { getItem, setItem } from './localItems';
import { getData } from './mobileData';
import { toObject } from './values';

type CountriesByLocale = Readonly<Record<string, readonly Country[]>>;

const KEY = 'countries';

function read(): CountriesByLocale {
  return toObject<CountriesByLocale>(JSONUtils.parse(getItem(KEY), null)) ?? {};
}

function getLocale(): string {
  return getData()?.locale ?? '';
}

/** The countries in the language of the current data. */
export function getCountries(): readonly Country[] {
  return read()[getLocale()] ?? [];
}

/** Other languages keep their lists; null removes this one's. */
export function storeCountries(countries: readonly Country[] | null): void {
  const { [getLocale()]: _, ...others } = read();
  setItem(KEY, JSON.stringify(countries ? { ...others, [getLocale()]: countries } : others));
}
