import { JSONUtils } from '@/rest/model/json/JsonHelper';
import type { Country } from '@/rest/model/users/Country';
import { getData } from './currentSettings';
import { getItem, setItem } from './localItems';
import { toObject } from './values';

type CountriesByLocale = Readonly<Record<string, readonly Country[]>>;

const KEY = 'countries';

function read(): CountriesByLocale {
  return toObject<CountriesByLocale>(JSONUtils.parse(getItem(KEY), null)) ?? {};
}

function getLocale(): string {
  return getData()?.locale ?? '';
}

/** The stored countries, with their names in the current language. */
export function getCountries(): readonly Country[] {
  return read()[getLocale()] ?? [];
}

/** Stores the countries for the current language; null removes them. The lists of other languages stay. */
export function storeCountries(countries: readonly Country[] | null): void {
  const { [getLocale()]: _, ...others } = read();
  setItem(KEY, JSON.stringify(countries ? { ...others, [getLocale()]: countries } : others));
}
