/*
 * Checks how an address becomes rows of a label and a value. The texts and a list with one country
 * are set before each case, since a country's row shows the name found for its code.
 */
import { beforeEach, expect, it } from 'vitest';
import { Configuration } from '@/client/utils/store/Configuration';
import { getLocalStorage } from '@/host/storage';
import type { Address } from '@/rest/model/users/Address';
import { readBundle } from '../../../../scripts/keys.mjs';
import { AddressHelper } from './AddressHelper';

beforeEach(() => {
  Object.assign(globalThis, { keys: readBundle().texts, getLocalStorage });
  Configuration.storeCountries([{ code: 'UY', name: 'Uruguay' }]);
});

// A blank second line changes the first line's label to "Address". XX isn't in the stored list, so
// its name is empty and it gets no row.
it.each<[Address, string[]]>([
  [{ name: 'Home', addressLine1: 'Main St. 1', addressLine2: ' ' }, ['Address: Main St. 1']],
  [{ addressLine1: 'a', addressLine2: 'b' }, ['Address line 1: a', 'Address line 2: b']],
  [
    { country: 'UY', city: 'Rocha', zip: '27000', street: 'Artigas', buildingNumber: '5' },
    ['Street: Artigas', 'Number: 5', 'Zip code: 27000', 'City: Rocha', 'Country: Uruguay'],
  ],
  [{ country: 'XX' }, []],
])('reads the address %j', (address, rows) => {
  expect(AddressHelper.getRows(address).map(({ label, value }) => `${label}: ${value}`)).toEqual(rows);
});
