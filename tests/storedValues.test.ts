/*
 * Opens one editing form after another with prepared server answers, changes a single thing and
 * checks that the saved request equals the stored object plus that change. Each builder function
 * returns a Form with the answers, the stored object, the edit and the expected difference. The
 * stored values are chosen so that a form that sends what its inputs show would alter them:
 * unknown options, extra decimals, line breaks, markup. The test at the end runs the builders in
 * turn and replaces the prepared answers each time. It also checks that fields without a stored
 * value appear empty instead of showing their default.
 */
import { expect, it } from 'vitest';
import type { CustomField } from '@/rest/model/common/CustomField';
import type { AdDataForEdit } from '@/rest/model/marketplace/AdData';
import type { AdInterestData } from '@/rest/model/marketplace/AdInterest';
import type { NotificationSettingsDataForEdit } from '@/rest/model/messaging/NotificationSettings';
import type { ReferenceDataForSet } from '@/rest/model/messaging/Reference';
import type { RecordData } from '@/rest/model/operations/CustomRecord';
import type { ContactDataForEdit } from '@/rest/model/users/Contact';
import type {
  AddressData,
  ContactInfoData,
  PhoneData,
  UserDataForEdit,
} from '@/rest/model/users/profileEditing';
import { journey } from './journey';
import type { App } from './journey/App';

const { start } = journey();

/**
 * Markup with a style, a frame and a link target, which an editor could easily rewrite or strip
 * when it loads and returns the text.
 */
const MARKUP =
  '<div class="box" style="float:left"><iframe src="https://film.example/1"></iframe>' +
  '<a href="/terms" target="_blank">Terms</a></div>';
const period = { begin: '2024-01-05T09:30:00.000', end: '2024-02-05T10:00:00.000' };

/**
 * The options are "s" and "l", so a stored "gone" matches neither and "s|gone" matches in part.
 * Such values must still be sent back whole.
 */
const possibleValues = ['s', 'l'].map((key) => ({ id: key, internalName: key, value: `Size ${key}` }));
const dynamicValues = ['a', 'b'].map((value) => ({ value, label: `Plan ${value}` }));

/** Custom fields, each with a value that another program has stored on the server. */
const FILLED: Readonly<Record<string, readonly [stored: string, field: CustomField]>> = {
  note: ['old', { type: 'string', control: 'text' }],
  story: [MARKUP, { type: 'richText', control: 'richEditor' }],
  lockedStory: [MARKUP, { type: 'richText', control: 'richEditor' }],
  poem: [' two\r\nlines ', { type: 'text', control: 'textarea' }],
  site: ['a.example', { type: 'url', control: 'text' }],
  since: ['2020-02-29T23:30:00.000-03:00', { type: 'date' }],
  rate: ['2.500', { type: 'decimal', decimalDigits: 2 }],
  count: ['5000000000', { type: 'integer' }],
  agrees: ['TRUE', { type: 'boolean' }],
  button: ['gone', { type: 'singleSelection', control: 'radio', possibleValues, defaultValue: 'l' }],
  lockedButton: ['gone', { type: 'singleSelection', control: 'radio', possibleValues, defaultValue: 'l' }],
  option: ['gone', { type: 'singleSelection', control: 'singleSelection', possibleValues }],
  boxes: ['s|gone', { type: 'multiSelection', control: 'checkbox', possibleValues }],
  lockedBoxes: ['s|gone', { type: 'multiSelection', control: 'checkbox', possibleValues }],
  options: ['s|gone', { type: 'multiSelection', control: 'multiSelection', possibleValues }],
  plan: ['gone|Old plan', { type: 'dynamicSelection', control: 'radio', dynamicValues }],
  deed: ['77', { type: 'file', control: 'upload' }],
  partner: ['9|Zoe', { type: 'linkedEntity', linkedEntityType: 'user' }],
};

/** Fields without a stored value. */
const EMPTY: Readonly<Record<string, CustomField>> = {
  emptyText: { type: 'string', control: 'text', defaultValue: '1' },
  emptyStory: { type: 'richText', control: 'richEditor', defaultValue: '1' },
  emptyNumber: { type: 'integer', defaultValue: '1' },
  emptySwitch: { type: 'boolean', defaultValue: 'true' },
  emptyButton: { type: 'singleSelection', control: 'radio', possibleValues, defaultValue: 'l' },
  emptyOption: { type: 'singleSelection', control: 'singleSelection', possibleValues, defaultValue: 'l' },
  emptyBoxes: { type: 'multiSelection', control: 'checkbox', possibleValues, defaultValue: 's|l' },
  emptyPlan: { type: 'dynamicSelection', control: 'radio', dynamicValues },
};

/**
 * Ids follow the position in the combined list, from "100" for note. The first field of EMPTY
 * comes after 18 filled ones and gets "118".
 */
const define = ([name, field]: readonly [string, CustomField], index: number): CustomField => ({
  ...field,
  id: String(index + 100),
  internalName: name,
  name,
});
const customFields = [
  ...Object.entries(FILLED).map(([name, [, field]]) => [name, field] as const),
  ...Object.entries(EMPTY),
].map(define);
/**
 * Fields whose name begins with "locked" are shown but can't be edited. Their stored values must
 * be in the request all the same.
 */
const editableFields = [...Object.keys(FILLED), ...Object.keys(EMPTY)].filter(
  (name) => !/^locked/.test(name),
);
/**
 * The value "unseen" has no field definition, so the form can't show it and still has to return
 * it. Fields of EMPTY are absent here, so a request that adds their defaults fails the comparison.
 */
const customValues = {
  ...Object.fromEntries(Object.entries(FILLED).map(([name, [stored]]) => [name, stored])),
  unseen: 'x',
};

/**
 * Ids count from 1: named('Home', 'Shop') gives Home the id "1" and Shop the id "2". Expected
 * values further down rely on this.
 */
const named = (...names: string[]) => names.map((name, index) => ({ id: String(index + 1), name }));

interface Form {
  readonly anchor: Parameters<App['open']>[0];
  readonly parameters?: Record<string, string>;
  /** The response with the data for the form. */
  readonly data: object;
  /** The response with the object itself, if the page requests it as well. */
  readonly view?: object;
  /** The object that is edited, as it was stored before. */
  readonly stored: object;
  change(app: App): Promise<void>;
  /**
   * Merged over the stored object at the top level only. A nested object that changes must
   * therefore be given here in full.
   */
  readonly changed: object;
}

/**
 * The edit shared by the forms with custom fields. It repeats the other custom values because the
 * merge replaces customValues as a whole.
 */
const changesNote = {
  change: (app: App) => app.fill('note', 'new'),
  changed: { customValues: { ...customValues, note: 'new' } },
};

function editUser(): Form {
  const user = { name: 'Dana', email: 'd@example.org', username: 'dana', version: 3, customValues };
  // Each custom field gets its own permission entry, which is false for the locked ones.
  const actions = customFields.map(({ internalName = '' }) => [
    internalName,
    { edit: editableFields.includes(internalName) },
  ]);
  // The name may be edited, the username has an entry without permission, and the email has no
  // entry at all. The request must contain the three of them.
  const profileFieldActions = { name: { edit: true }, username: {}, ...Object.fromEntries(actions) };
  const data: UserDataForEdit = { user, customFields, profileFieldActions };
  return { anchor: 'EDIT_USER', data, stored: user, ...changesNote };
}

function editContact(): Form {
  const contact = { version: 1, customValues };
  const data: ContactDataForEdit = { contact, customFields, editableFields };
  return { anchor: 'EDIT_CONTACT', data, stored: contact, ...changesNote };
}

function editRecord(): Form {
  const record = { version: 1, customValues };
  const data: RecordData = { record, fields: customFields, editableFields, canEdit: true };
  // This page also requests the record itself, so a minimal answer with the matching id is enough.
  return { anchor: 'RECORD_DETAILS', data, view: { id: '7' }, stored: record, ...changesNote };
}

/**
 * The extension "007" would lose its zeros if it were treated as a number, and the space in the
 * phone number must survive as well.
 */
const contactValues = {
  email: 'c@example.org',
  mobilePhone: '055 12',
  landLineExtension: '007',
  customValues,
};

function editAddress(): Form {
  // The street isn't among the enabled fields below, so it has no input, and the location isn't
  // listed either. Both must be returned.
  const stored = {
    name: 'Home',
    addressLine1: 'Quay 9',
    street: 'Unshown',
    country: 'XK',
    location: { latitude: 1.5, longitude: 2 },
    contactInfo: contactValues,
  };
  const data: AddressData = {
    address: stored,
    enabledFields: ['addressLine1', 'country'],
    contactInfoEnabled: true,
    contactInfoFields: customFields,
    canEdit: true,
  };
  // The custom values sit inside contactInfo here, so the shared change has to be wrapped one
  // level deeper than in the other forms.
  const { change, changed } = changesNote;
  return {
    anchor: 'EDIT_ADDRESS',
    data,
    stored,
    change,
    changed: { contactInfo: { ...contactValues, ...changed } },
  };
}

function editContactInfo(): Form {
  // The address "gone" is not one of the offered ids "1" and "2". The form must keep it instead of
  // choosing an offered address or clearing it.
  const stored = { ...contactValues, name: 'Choir', image: '12', address: 'gone' };
  const data: ContactInfoData = {
    contactInfo: stored,
    customFields,
    addresses: named('Home', 'Shop'),
    phoneConfiguration: { extensionEnabled: true, country: 'NL' },
    mobileCountry: 'NL',
  };
  return { anchor: 'EDIT_CONTACT_INFO', data, stored, ...changesNote };
}

/** The form always saves the image that it shows and, if the user has only one address, that address. */
function attachAddress(): Form {
  // Neither an address nor an image is stored, so both appear in the expected change: "1" is the
  // id of the one address and "5" that of the image.
  const stored = { name: 'Choir', hidden: true };
  return {
    anchor: 'EDIT_CONTACT_INFO',
    data: { contactInfo: stored, addresses: named('Home'), image: { id: '5' } } satisfies ContactInfoData,
    stored,
    change: (app) => app.fill('Name', 'Band'),
    changed: { name: 'Band', address: '1', image: '5' },
  };
}

/** An address is sent without contact information if that has only a switch that the user hasn't touched. */
function createAddress(): Form {
  // The answer already suggests a country, which belongs in the request although the user doesn't
  // touch it. The expected object has no contactInfo key, so sending an empty one would fail.
  const data: AddressData = {
    enabledFields: ['country'],
    address: { country: 'XK' },
    contactInfoEnabled: true,
    contactInfoFields: [{ type: 'boolean', id: '1', name: 'Shop' }],
  };
  return {
    anchor: 'EDIT_ADDRESS',
    parameters: { userId: 'self' },
    data,
    stored: { country: 'XK' },
    change: (app) => app.fill('Name', 'Store'),
    changed: { name: 'Store' },
  };
}

function editPhone(): Form {
  // The number contains a space and the extension leading zeros. The flag "verified" must come
  // back too, although the edit concerns just the name.
  const phone = { name: 'Desk', number: '055 0012', extension: '007', verified: true };
  const data: PhoneData = { phone, type: 'landLine', country: 'NL', extensionEnabled: true, canEdit: true };
  return {
    anchor: 'EDIT_PHONE',
    data,
    stored: phone,
    change: (app) => app.fill('Name', 'Shop'),
    changed: { name: 'Shop' },
  };
}

/**
 * Both lists mix an unknown id with a known one, and the comparison also checks their order. The
 * price has three decimals, which rounding to two would change, and the promotional price "0" must
 * not be mistaken for a missing one.
 */
const advertisement = {
  version: 2,
  name: 'Bike',
  description: MARKUP,
  categories: ['gone', '2'],
  price: '10.125',
  currency: 'gone',
  promotionalPrice: '0',
  promotionalPeriod: period,
  publicationPeriod: period,
  addresses: ['gone', '1'],
  customValues,
};
const adData: AdDataForEdit = {
  advertisement,
  categories: named('Food', 'Tools', 'Toys'),
  currencies: named('Euro', 'Hours'),
  addresses: named('Home', 'Shop'),
  customFields,
};

function editAd(): Form {
  return { anchor: 'AD_DETAILS', data: adData, stored: advertisement, ...changesNote };
}

/** Switching the promotion off hides its fields, and removes it from the advertisement. */
function endPromotion(): Form {
  // The server still sends the promotional price. It is taken out of the expected request only,
  // where the key must be missing, whereas the period must be sent as null.
  const { promotionalPrice: _price, ...stored } = advertisement;
  return {
    anchor: 'AD_DETAILS',
    data: adData,
    stored,
    change: (app) => app.tap('Use promotional price'),
    changed: { promotionalPeriod: null },
  };
}

/** Amounts aren't carried over to another currency. */
function changeCurrency(): Form {
  // The promotional price was an amount in the old currency and must disappear from the request,
  // while its period stays.
  const { promotionalPrice: _price, ...stored } = advertisement;
  return {
    anchor: 'AD_DETAILS',
    data: adData,
    stored,
    async change(app) {
      await app.choose(app.content.locator('.currencyAmountField').getByRole('combobox'), 'Hours');
      // The amount is typed anew after the currency has changed, since the old one is dropped.
      // Typing "5" is expected to be sent as "5.00", and Hours is the second currency, hence "2".
      await app.content.getByPlaceholder('Amount in Hours').first().fill('5');
    },
    changed: { price: '5.00', currency: '2' },
  };
}

function editInterest(): Form {
  // Category, currency and user are ids that the answer doesn't offer, and "1.005" has more than
  // two decimals. They must survive an edit of the name.
  const adInterest = {
    name: 'Wheels',
    keywords: ['a', 'b', 'c', 'd', 'e', 'f'],
    kind: 'simple',
    category: 'gone',
    user: 'ghost',
    currency: 'gone',
    minPrice: '1.005',
    maxPrice: '0',
  } as const;
  const { categories, currencies } = adData;
  const data: AdInterestData = { adInterest, categories, currencies };
  return {
    anchor: 'EDIT_AD_INTEREST',
    data,
    stored: adInterest,
    change: (app) => app.fill(/^Name/, 'Bikes'),
    changed: { name: 'Bikes' },
  };
}

function editReference(): Form {
  // A text area reports its line breaks as a bare line feed, so sending the value of the untouched
  // input would lose the carriage return. The leading space must not be trimmed either.
  const reference = { level: 'good', comments: ' Fast\r\nand friendly' } as const;
  const data: ReferenceDataForSet = { reference };
  return {
    anchor: 'REFERENCE_DETAILS',
    data,
    view: { ...reference, id: '7', canEdit: true },
    stored: reference,
    change: (app) => app.choose('Level', 'Bad'),
    changed: { level: 'bad' },
  };
}

function editFeedback(): Form {
  const feedback = { level: 'best', giveComments: 'a\r\nb', replyComments: 'c\r\nd', managerComments: 'e' };
  // The view calls the given comments "comments" and leaves out the manager's comments, while the
  // request needs the names of the stored feedback and both texts. The form therefore has to build
  // it from the data answer, not from the view.
  const { giveComments: comments, managerComments: _unseen, ...seen } = feedback;
  return {
    anchor: 'FEEDBACK_DETAILS',
    data: { feedback },
    view: { ...seen, comments, canEdit: true },
    stored: feedback,
    change: (app) => app.fill('Reply', 'Thanks'),
    changed: { replyComments: 'Thanks' },
  };
}

function editNotifications(): Form {
  // A notification type that the application doesn't know, a missing category and a payment entry
  // without a match must all pass through unchanged.
  const settings = {
    notifications: [
      { type: 'paymentReceived', email: true },
      { type: 'newerThanThis', internal: true },
    ],
    forwardMessageCategories: ['gone', '1'],
    emailMailings: false,
    payments: ['gone'],
  };
  const data = { settings, messageCategories: named('Office', 'Market'), emailMailingsAllowed: true };
  // The settings are excluded from the type check because the unknown notification type doesn't
  // have to fit the declared type.
  return {
    anchor: 'NOTIFICATION_SETTINGS',
    data: data satisfies Omit<NotificationSettingsDataForEdit, 'settings'>,
    stored: settings,
    async change(app) {
      await app.tap('Mailings');
      await app.tap('Receive email mailings');
    },
    changed: { emailMailings: true },
  };
}

/**
 * Functions instead of finished objects, because their names label the screenshots and the
 * failures.
 */
const FORMS = [
  editUser,
  editContact,
  editRecord,
  editAddress,
  editContactInfo,
  attachAddress,
  createAddress,
  editPhone,
  editAd,
  endPromotion,
  changeCurrency,
  editInterest,
  editReference,
  editFeedback,
  editNotifications,
];

/** The values shown in the fields without a stored value. */
const readEmptyFields = (app: App) =>
  app.content
    .locator('[class*=cf-empty]')
    .locator('input:checked, input:not([type=radio], [type=checkbox]), .editor, .selectionfieldLabel')
    .evaluateAll((inputs) => inputs.map((input) => ('value' in input ? input.value : input.textContent)));

// One test with one login covers all 15 forms, hence the long timeout.
it('sends stored values back unchanged, except those that the user has edited', {
  timeout: 180_000,
}, async () => {
  const app = await start({ as: 'demo' });
  const { faults } = app.server;
  for (const createForm of FORMS) {
    const { anchor, parameters = { id: '7' }, data, view, stored, change, changed } = createForm();
    // Removes the answers of the previous form, which use the same paths.
    faults.clear();
    faults.add({ path: '/data-for-', status: 200, body: data, times: 0 });
    if (view) faults.add({ path: '/7', method: 'GET', status: 200, body: view });
    // Saving gets an empty success from here, so the test looks at the request alone and the
    // demonstration's own data plays no part.
    for (const method of ['PUT', 'POST']) faults.add({ path: '/', method, status: 204 });
    await app.open(anchor, parameters);
    // Read before the edit, while the fields are as the form first showed them. The set reduces
    // equal values to one, so a default such as "1" or a preselected "l" would stand out as an
    // extra entry.
    const shown = new Set(await readEmptyFields(app));
    await change(app);
    await app.screenshot(createForm.name);
    // The wait begins together with the tap, so a quick answer can't arrive before anyone listens
    // for it.
    const [answer] = await Promise.all([
      app.page.waitForResponse((response) => /PUT|POST/.test(response.request().method())),
      app.tap('Save'),
    ]);
    await app.untilQuiet();
    // Soft expectations let the remaining forms run after a failure, and the name tells which form
    // it was.
    expect.soft(answer.request().postDataJSON(), createForm.name).toEqual({ ...stored, ...changed });
    // Forms without the shared custom fields have no empty fields to read, so their list must be
    // empty.
    const hasEmptyFields = JSON.stringify(data).includes('emptyText');
    expect.soft([...shown], createForm.name).toEqual(hasEmptyFields ? ['', 'No option selected'] : []);
  }
});
