/*
 * Checks custom and profile fields through the helper, in three groups. The first covers which
 * fields a list of keys yields, the second what a form's values change in addresses, phones and
 * contact information, and the third which texts describe a user in a list. The objects under test
 * are modified in place, so the tests of the second group compare the whole object afterwards,
 * including the properties that must survive.
 */
import { beforeEach, describe, expect, it, test } from 'vitest';
import { Configuration } from '@/client/utils/store/Configuration';
import { getLocalStorage } from '@/host/storage';
import type { CustomField, CustomFieldValue } from '@/rest/model/common/CustomField';
import type { Address, AddressConfiguration } from '@/rest/model/users/Address';
import type { Phone } from '@/rest/model/users/Phone';
import type { User } from '@/rest/model/users/User';
import { readBundle } from '../../../../scripts/keys.mjs';
import { MobileCustomFieldHelper as helper } from './MobileCustomFieldHelper';

// Prepares the globals and the countries anew before each test. The countries feed the options of
// the country field, and their order matters to the test that picks an option by its index.
beforeEach(() => {
  Object.assign(globalThis, { keys: readBundle().texts, getLocalStorage });
  Configuration.storeCountries([
    { code: 'NL', name: 'Netherlands' },
    { code: 'UY', name: 'Uruguay' },
  ]);
});

/**
 * Has an id, as custom fields do here; the parts of the profile are recognized by an internal name
 * without an id.
 */
const colour: CustomField = { id: '1', internalName: 'colour', type: 'string' };
/** Shows each field by its name, with "*" if it is required, and "=" before its default value. */
const show = (fields: readonly CustomField[]) =>
  fields.map(
    ({ internalName, required, defaultValue }) =>
      `${internalName}${required ? '*' : ''}${defaultValue === undefined ? '' : `=${defaultValue}`}`,
  );

describe('the fields of a profile', () => {
  test('keys name parts of the profile or custom fields', () => {
    // 'image' has no text field and 'other' names nothing, so both vanish, while the rest keep the
    // order of the keys.
    const fields = helper.getProfileFieldDefinitions(['name', 'colour', 'image', 'other', 'phone'], {
      customFields: [colour],
    });
    expect(show(fields)).toEqual(['name*', 'colour', 'phone']);
    expect(fields[0]).toMatchObject({ name: 'Name', type: 'string', control: 'text' });
  });

  test("parts of the profile that the server doesn't offer are skipped", () => {
    const profileFields = [{ field: 'accountNumber', example: '1-2', mask: '#-#' }] as const;
    // 'email' is a known part but isn't offered, so it is looked up among the custom fields, of
    // which there are none.
    const [account, ...others] = helper.getProfileFieldDefinitions(['accountNumber', 'email'], {
      profileFields,
    });
    expect(account).toMatchObject({ example: '1-2', pattern: '#-#' });
    expect(others).toEqual([]);
  });

  test('phones', () => {
    const options = {
      phoneConfiguration: {
        country: 'UY',
        mobileAvailability: 'required',
        extensionEnabled: true,
        landLinePhone: { number: '0243', extension: '12' },
      },
      mobileCountry: 'NL',
      withMobile: true,
    } as const;
    const fields = helper.getProfileFieldDefinitions(['phone'], { ...options, withLandLine: true });
    expect(show(fields)).toEqual(['mobile*', 'landLine=0243', 'landLine.extension=12']);
    // The mobile phone takes its own country, the land line falls back to the configuration's, and
    // the extension has none.
    expect(fields.map(({ country }) => country)).toEqual(['NL', 'UY', undefined]);
    // Without `withLandLine`, the extension disappears together with the land line, even though it
    // is enabled.
    expect(show(helper.getProfileFieldDefinitions(['phone'], options))).toEqual(['mobile*']);
  });

  test('an address with its contact information', () => {
    const addressConfiguration: AddressConfiguration = {
      availability: 'optional',
      enabledFields: ['city', 'country'],
      requiredFields: ['city'],
      address: { country: 'UY', contactInfo: { email: 'a@b.example' } },
      contactInfoEnabled: true,
    };
    const fields = helper.getProfileFieldDefinitions(['address'], { addressConfiguration });
    expect(show(fields)).toEqual([
      'address.control=true',
      'city*',
      'country=UY',
      'email=a@b.example',
      'mobile',
      'landLine',
    ]);
    // The three are the email and the two phones; the address's own fields and the control aren't
    // marked.
    expect(fields.filter(({ address }) => address).length).toBe(3);
    // Index 2 is the country, after the control and the city. Index 1 is Uruguay, the second
    // country stored.
    expect(fields[2]?.possibleValues?.[1]).toEqual({ id: 'UY', internalName: 'UY', value: 'Uruguay' });
  });

  it.each([
    [['region', 'city'], 'address.city', 'City'],
    [['region'], 'address', 'Address'],
  ] as const)('a search by %j asks for %s', (addressFieldsInSearch, internalName, name) => {
    const [field] = helper.getProfileFieldDefinitions(['address'], { addressFieldsInSearch });
    expect(field).toMatchObject({ internalName, name });
    expect(helper.isAnyProfileField(field)).toBe(true);
  });

  // The third row has the internal name of a phone, but its id makes it a custom field.
  it.each<[CustomField, boolean]>([
    [{ internalName: 'landLine.extension' }, true],
    [{ internalName: 'phone' }, true],
    [{ id: '1', internalName: 'mobile' }, false],
    [{ internalName: 'email' }, false],
    [{}, false],
  ])('%j is a phone: %s', (field, isPhone) => {
    expect(helper.isProfileField('phone', field)).toBe(isPhone);
  });
});

describe('what a form writes', () => {
  const configuration: AddressConfiguration = { enabledFields: ['street', 'city', 'country'] };

  test("an address that the user didn't change stays as it is", () => {
    // The blank city yields no value, so nothing overwrites it. The country's value has just the
    // id 'UY', which is written back as the code.
    const address: Address = { street: 'Artigas', city: ' ', country: 'UY' };
    const values = helper.toAddressFieldValues(address, configuration);
    expect(values.map(({ field }) => field?.internalName)).toEqual(['street', 'country']);
    helper.applyAddressValues(address, values);
    expect(address).toEqual({ street: 'Artigas', city: ' ', country: 'UY' });
  });

  test('a country can be chosen and cleared', () => {
    const address: Address = { country: 'UY' };
    const field = { internalName: 'country' };
    // The internal name is the code and wins over the id: 'NL' is stored, not '5'.
    helper.applyAddressValues(address, [{ field, enumeratedValues: [{ id: '5', internalName: 'NL' }] }]);
    expect(address.country).toBe('NL');
    // The first value has no selection, so the country becomes undefined, which `toEqual` treats
    // like an absent property. 'address' isn't a single address field, so its text goes to the
    // first line.
    helper.applyAddressValues(address, [{ field }, { field: { internalName: 'address' }, stringValue: 'a' }]);
    expect(address).toEqual({ addressLine1: 'a' });
  });

  // One value is an integer on purpose: both forms must end up as texts, and the texts must keep
  // their leading zeros.
  const phones: CustomFieldValue[] = [
    { field: { internalName: 'mobile', type: 'integer' }, stringValue: '0612345678901' },
    { field: { internalName: 'landLine', type: 'integer' }, integerValue: 243 },
    { field: { internalName: 'landLine.extension', type: 'integer' }, stringValue: '012' },
  ];

  test('phones keep the digits that were typed', () => {
    const mobile: Phone = {};
    const landLine: Phone = {};
    // Both calls get the same list, and each must pick the values of its own kind. Otherwise the
    // land line's number would end up in the mobile phone.
    helper.applyPhoneValues('mobile', mobile, phones);
    helper.applyPhoneValues('landLine', landLine, phones);
    expect([mobile, landLine]).toEqual([{ number: '0612345678901' }, { number: '243', extension: '012' }]);
  });

  test('contact information', () => {
    const address: Address = { contactInfo: { name: 'Shop', landLineExtension: '9' } };
    const email = { field: { internalName: 'email' }, stringValue: 'a@b.example' };
    const custom = { field: colour, stringValue: 'red' };
    // Isn't in the list of custom fields passed below, so its value must not be stored.
    const other = { field: { ...colour, id: '2', internalName: 'size' }, stringValue: 'l' };
    // Shares its internal name with the profile's email, but has an id. Its value must go to
    // `customValues` and leave the real email alone.
    const namesake = { field: { ...colour, id: '3', internalName: 'email' }, stringValue: 'c@d.example' };
    // The slice leaves out the extension, so the '9' from before must survive, as must the name.
    const values = [email, ...phones.slice(0, 2), custom, other, namesake];
    helper.applyContactInfoValues(address, [colour, namesake.field], values);
    expect(address.contactInfo).toEqual({
      name: 'Shop',
      email: 'a@b.example',
      mobilePhone: '0612345678901',
      landLinePhone: '243',
      landLineExtension: '9',
      customValues: { colour: 'red', email: 'c@d.example' },
    });
  });
});

// Each row holds a user, the keys of the fields and the expected texts. Keys without a text are
// skipped, as 'size' is, and a blank text counts as none. If nothing remains, the display name
// stands in.
it.each<[User, string[], string[]]>([
  [{ display: 'Ann', email: 'a@b.example' }, ['email', 'name'], ['a@b.example']],
  [{ display: 'Ann', address: { city: 'Rocha' } }, ['image', 'address'], ['Rocha']],
  [{ display: 'Ann', customValues: { colour: 'red' } }, ['colour', 'size'], ['red']],
  [{ display: 'Ann', email: ' ' }, ['email'], ['Ann']],
  [{ display: 'Ann' }, [], ['Ann']],
])('describes the user %j by the fields %j', (user, keys, texts) => {
  expect(helper.getUserFieldTexts(user, keys, [colour])).toEqual(texts);
});

test("the title of a user's row comes from the first field only", () => {
  // The user has a username, but the first key is the email, which is unset. The title is
  // therefore the display name 'Ann' and not 'ann' from the second key.
  expect(helper.getUserTitle({ display: 'Ann', username: 'ann' }, ['email', 'username'], null)).toBe('Ann');
});
