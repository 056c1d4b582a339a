import { Configuration } from '@/client/utils/store/Configuration';
import { AddressesApi } from '@/rest/api/users/AddressesApi';
import type { Call } from '@/rest/ask';

/** For the data of a form with phones or addresses: also loads the countries, if they failed to load at the start. */
export function withCountries<Parameters, Result>(call: Call<Parameters, Result>): Call<Parameters, Result> {
  return async (parameters) => {
    const [data] = await Promise.all([call(parameters), loadMissingCountries()]);
    return data;
  };
}

/** Ignores an error: the form can do without the countries, and the next one loads them. */
async function loadMissingCountries(): Promise<void> {
  if (Configuration.getCountries().length > 0) return;
  const locale = Configuration.getData()?.locale;
  const countries = await AddressesApi.getAddressesCountries({}).catch(() => null);
  // The user may have chosen another language meanwhile.
  if (countries && Configuration.getData()?.locale === locale) Configuration.storeCountries(countries);
}
