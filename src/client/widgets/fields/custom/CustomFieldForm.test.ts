/*
 * Drives the custom field widgets, the form that edits values and the form that filters searches
 * by clicks, typed text and method calls, then compares what they return. Values go in as objects
 * or as the server's texts, and come back through the same conversions that the forms use for
 * saving and searching. Spies replace the server version and the QR scanner, which the widgets
 * would otherwise ask for.
 */
import { afterEach, describe, expect, it, vi } from 'vitest';
import { openShell } from '@/client/ui/testing/openShell';
import { fromSearchParams, toSearchParams } from '@/client/utils/customFields/searchParams';
import { toCustomFieldValues, toStringValues } from '@/client/utils/customFields/valueMaps';
import { toStringValue } from '@/client/utils/customFields/valueTexts';
import { DeviceHelper } from '@/client/utils/device/DeviceHelper';
import { element } from '@/client/widgets/core/element';
import type { CustomField } from '@/rest/model/common/CustomField';
import { restSettings } from '@/rest/restHooks';
import {
  APPLES,
  HONEY,
  NORTH,
  PEARS,
  SAMPLE_FIELDS,
  SAMPLES,
  SOUTH,
} from '../../../../../tests/fixtures/customFieldSamples';
import { fill, inputOf, prepareFields, shownText } from '../../../../../tests/fixtures/fieldTests';
import { CustomFieldForm } from './CustomFieldForm';
import { CustomFieldSearchForm } from './CustomFieldSearchForm';
import { CustomValueField } from './CustomValueField';
import { CustomValueForSearchField } from './CustomValueForSearchField';

prepareFields();

// The spies sit on objects that all tests share. Without this, a version or a scanner stubbed by
// one test would still apply in the next.
afterEach(() => vi.restoreAllMocks());

const setVersion = (version: string) => vi.spyOn(restSettings, 'getServerVersion').mockReturnValue(version);

/**
 * Has neither id nor internal name, so a test that needs to find its field by a key adds one. The
 * literal types must survive the spreading, or the result would no longer fit a definition.
 */
const LINE = { type: 'string', control: 'text' } as const;
const GOODS = { possibleValues: [APPLES, PEARS, HONEY] };

describe('a value', () => {
  it.each(SAMPLES)('of $name is read back, marked and shown', (definition, value, shown) => {
    setVersion('4.17');
    const field = new CustomValueField(definition);
    // The field gets a copy, so that a property it sets on its argument can't also change the
    // expected value.
    field.setValue({ ...value });
    expect(field.getValue()).toEqual(value);
    // Searches the whole markup, since the element that carries the error class may differ between
    // widgets.
    const isMarked = () => field.element.outerHTML.includes('-error');
    field.markAsError();
    expect(isMarked()).toBe(true);
    field.clearValidationError();
    expect(isMarked()).toBe(false);
    // Comes after the checks of the marking because read-only can't be undone.
    field.setReadOnly();
    expect(shownText(field)).toContain(shown);
    // A click on a label is passed on to its input and could tick a box. In a read-only field it
    // must leave the value alone.
    field.element.querySelector('label')?.click();
    expect(field.getValue()).toEqual(value);
  });

  // Text that doesn't parse completely gives no default: "12a" isn't read as 12, nor "1,5" as 1.5.
  // A switch takes "yes" as false. Several options are separated by a bar, each given by name or
  // id, so "goods.pears|3" becomes "2|3". Without a default, radio buttons for dynamic values
  // start with the first option, while those for possible values start empty.
  it.each<[CustomField, string]>([
    [{ type: 'boolean', defaultValue: 'TRUE' }, 'true'],
    [{ type: 'boolean', defaultValue: 'yes' }, 'false'],
    [{ type: 'date', defaultValue: '2024-05-04' }, '2024-05-04T00:00:00.000'],
    [{ type: 'date', defaultValue: 'today' }, ''],
    [{ type: 'integer', defaultValue: '12a' }, ''],
    [{ type: 'decimal', defaultValue: '1.5' }, '1.5'],
    [{ type: 'decimal', defaultValue: '1,5' }, ''],
    [{ ...LINE, pattern: '##-##', defaultValue: '1234' }, '12-34'],
    [{ type: 'singleSelection', control: 'radio', ...GOODS }, ''],
    [{ type: 'singleSelection', control: 'singleSelection', possibleValues: [HONEY] }, ''],
    [{ type: 'multiSelection', control: 'checkbox', ...GOODS, defaultValue: 'goods.pears|3' }, '2|3'],
    [{ type: 'dynamicSelection', control: 'radio', dynamicValues: [NORTH, SOUTH] }, 'n'],
    [
      {
        type: 'dynamicMultiSelection',
        control: 'multiSelection',
        dynamicValues: [NORTH, { ...SOUTH, defaultValue: true }],
      },
      's',
    ],
  ])('begins with the default of %j', (definition, text) => {
    expect(toStringValue(new CustomValueField(definition, { applyDefaults: true }).getValue())).toBe(text);
  });

  it('replaces the default of check boxes', () => {
    const definition = {
      type: 'multiSelection',
      control: 'checkbox',
      ...GOODS,
      defaultValue: 'apples',
    } as const;
    const field = new CustomValueField(definition, { applyDefaults: true });
    // Only the id is given, as in a stored value. The field must return the complete option from
    // its own list, and apples, ticked by default, must be gone.
    field.setValue({ enumeratedValues: [{ id: HONEY.id }] });
    expect(field.getValue().enumeratedValues).toEqual([HONEY]);
  });

  it('finds a stored decimal among the fixed values, whatever its trailing zeros', () => {
    const field = new CustomValueField({
      type: 'decimal',
      control: 'radio',
      hasValuesList: true,
      decimalValues: ['1', '2.5'],
    });
    field.setValue({ decimalValue: '2.500' });
    // The result has the option's own text "2.5", not the stored "2.500": the two match as
    // numbers, and the option wins.
    expect(field.getValue()).toEqual({ decimalValue: '2.5', field: field.definition });
  });

  it('stores a single dynamic value outside the list for old servers', () => {
    setVersion('4.14');
    const field = new CustomValueField({
      type: 'dynamicSelection',
      control: 'radio',
      dynamicValues: [NORTH, SOUTH],
    });
    // The stored value lacks the option's other properties. It is matched by "s" alone, and
    // reading returns the whole option, still in the property for a single value.
    field.setValue({ dynamicValue: { value: 's' } });
    expect(field.getValue()).toEqual({ dynamicValue: SOUTH, field: field.definition });
  });

  it.each([
    ['4.17', '+49 01701234567890'],
    ['4.16', '01701234567890'],
  ])('sends all digits of a phone number to server version %s', (version, sent) => {
    setVersion(version);
    // The type is integer, yet the leading zero must survive, so the text can't pass through a
    // number. Version 4.17 gets the country's prefix +49 in front, version 4.16 the digits alone.
    const field = new CustomValueField({ type: 'integer', internalName: 'mobile', country: 'DE' });
    fill(inputOf(field), '01701234567890');
    expect(toStringValue(field.getValue())).toBe(sent);
  });

  it('fires an instant change for typing, a change for a choice, and the scan command where a scan submits', () => {
    const heard: string[] = [];
    const create = (definition: CustomField) =>
      new CustomValueField(definition, {
        onChange: () => heard.push(`change ${definition.type}`),
        onInstantChange: () => heard.push(`instant ${definition.type}`),
        scanCommand: () => heard.push('scan'),
      });
    for (const definition of [LINE, { type: 'integer' }, { type: 'decimal' }] as const) {
      fill(inputOf(create(definition)), '1');
      // An instant change is reported only after a pause in typing, so the timers must run before
      // the next field is filled.
      vi.runAllTimers();
    }
    inputOf(create({ type: 'boolean' })).click();
    vi.spyOn(DeviceHelper, 'scanQrCode').mockImplementation((onText) => onText('scanned'));
    // Both rounds scan, but "scan" is expected once: only a definition that submits after scanning
    // may run the command.
    for (const automaticallyProcessAfterScan of [false, true]) {
      const field = create({ ...LINE, showQrCodeScan: true, automaticallyProcessAfterScan });
      field.element.querySelector<HTMLElement>('.inputTextfieldQr')?.click();
    }
    expect(heard).toEqual([
      'instant string',
      'instant integer',
      'change integer',
      'change decimal',
      'change boolean',
      'scan',
    ]);
  });
});

describe('the form', () => {
  const SHOP = { ...LINE, id: '1', internalName: 'shop', name: 'Shop' };
  // Has no internal name, so its id serves as key: in the class "cf-2", in the saved values and in
  // the names for errors.
  const ZIP = { type: 'integer', id: '2', name: 'Zip', defaultValue: '01067' } as const;

  it('leaves out a field whose type and control no widget supports', () => {
    const odd = { type: 'string', control: 'radio' } as const;
    expect(() => new CustomValueField(odd)).toThrow(
      'Custom field type or control not supported: string.radio',
    );
    const panel = element('div');
    const form = new CustomFieldForm(panel);
    // Neither definition has a widget, so the form stays empty and returns null instead of an
    // empty list.
    form.setFields([odd, { type: 'singleSelection', control: 'checkbox' }]);
    expect(form.getCustomValues()).toBeNull();
    form.setFields([SHOP, odd, ZIP]);
    // Creating the fields anew must replace the old ones. If they were only added, the panel would
    // have four children.
    form.refresh();
    expect([...panel.children].map((child) => child.className.match(/cf-\S*/)?.[0])).toEqual([
      'cf-shop',
      'cf-2',
    ]);
  });

  it('sends a hidden value, and applies a default after the handler has adjusted its field', () => {
    const panel = element('div');
    const form = new CustomFieldForm(panel);
    // Switching an integer field to text clears it, so a default applied earlier would be lost. As
    // text, "01067" also keeps its zero.
    form.setFieldAddedHandler((field) => field.enableTextValue());
    form.setFields([SHOP, ZIP]);
    // Hiding takes the shop field out of the panel but not out of the form. One child remains, yet
    // both values are sent, the shop's without the surrounding spaces.
    form.setCustomValues([{ field: { internalName: 'shop' }, stringValue: ' Mill ' }], true);
    expect(panel.children).toHaveLength(1);
    expect(toStringValues(form.getCustomValues())).toEqual({ shop: 'Mill', 2: '01067' });
  });

  const click = (selector: string) => (field: CustomValueField) =>
    field.element.querySelector<HTMLElement>(selector)?.click();
  // Searches the document, as the list of options opens outside the field, whose own panel is
  // never attached here.
  const press = (selector: string) => document.querySelector<HTMLElement>(selector)?.click();

  // Most stored texts here are ones that the field can't show in full, such as a line break in a
  // single line or the option "gone", which isn't offered. They must be kept until the user's
  // change replaces them.
  it.each<[string, CustomField, stored: string, change: (field: CustomValueField) => void, sent: string]>([
    ['emptied', LINE, 'a\nb', (field) => fill(inputOf(field), ''), ''],
    [
      'emptied in the editor',
      { type: 'richText', control: 'richEditor' },
      '<video></video>a',
      (field) => {
        const editor = field.element.querySelector('.editor');
        editor?.replaceChildren(element('br'));
        // Changing the content by script fires no input event, so the test sends it. A lone line
        // break counts as empty.
        editor?.dispatchEvent(new Event('input'));
      },
      '',
    ],
    ['scanned', { ...LINE, showQrCodeScan: true }, 'a\nb', click('.inputTextfieldQr'), 'scanned'],
    ['unticked', { type: 'multiSelection', control: 'checkbox', ...GOODS }, '1|gone', click('input'), ''],
    [
      'chosen and cleared',
      { type: 'singleSelection', control: 'singleSelection', ...GOODS },
      'gone',
      (field) => {
        // The first round chooses an option and confirms, the second opens the list again, clears
        // the choice and confirms.
        for (const selector of ['.optionLabel', '#clearSelection']) {
          click('button')(field);
          press(selector);
          press('#confirm');
        }
      },
      '',
    ],
    ['dropped', { type: 'linkedEntity', linkedEntityType: 'record' }, '9|Lamp', click('button'), ''],
    [
      'refused',
      { type: 'singleSelection', control: 'radio', ...GOODS },
      'gone',
      (field) => field.markAsError(),
      '',
    ],
  ])('keeps a stored text until it is %s', (_, type, stored, change, sent) => {
    openShell();
    vi.spyOn(DeviceHelper, 'scanQrCode').mockImplementation((onText) => onText('scanned'));
    const form = new CustomFieldForm(element('div'));
    const field = { ...type, id: '1' };
    // The form has no field for key 2, so its text must pass through every merge unchanged.
    const texts = { 1: stored, 2: 'unseen' };
    form.showFields([field], toCustomFieldValues([field], texts), false);
    expect(form.mergeInto(texts)).toEqual(texts);
    for (const shown of form.getFields()) change(shown);
    expect(form.mergeInto(texts)).toEqual({ 1: sent, 2: 'unseen' });
    // The old texts still differ from the change, so they don't count as saved. For an emptied
    // field, a stored empty text does.
    expect([texts, { 1: sent }].map((saved) => form.isSavedIn(saved))).toEqual([false, true]);
  });

  it('sends "false" for a required switch without a stored value, unless it is read-only', () => {
    const form = new CustomFieldForm(element('div'));
    const required = { type: 'boolean', required: true } as const;
    const fields = [
      { ...required, id: '1' },
      { ...required, id: '2' },
      { type: 'boolean', id: '3' },
    ] as const;
    // The values are those of something stored, though none exist. With true, the form would count
    // as new and send all three fields.
    form.showFields(fields, [], false);
    // Read-only also ends the requirement, so this switch no longer needs an answer.
    form.getFields()[1]?.setReadOnly();
    expect(form.mergeInto({})).toEqual({ 1: 'false' });
  });

  it('marks the fields that the server names, also by an id or by a name that the page has set', () => {
    const form = new CustomFieldForm(element('div'));
    form.setFields([SHOP, ZIP, { ...LINE, internalName: 'motto' }, { ...LINE, id: '7' }]);
    // Replaces the key "2" as the name under which errors find this field.
    form.getFields()[1]?.setPropertyNames(['address.zip']);
    // The key "name" belongs to no field and is ignored. The field "motto" isn't named, so it must
    // stay unmarked.
    form.markValidationErrors({
      customFieldErrors: { shop: [], 7: [] },
      propertyErrors: { 'address.zip': [], name: [] },
    });
    expect(form.getFields().map((field) => inputOf(field).matches('.inputTextfield-error'))).toEqual([
      true,
      true,
      false,
      true,
    ]);
  });
});

describe('the filters', () => {
  it('return each search that was set, and nothing once they are cleared', () => {
    const form = new CustomFieldSearchForm(element('div'));
    form.setFields(SAMPLE_FIELDS);
    expect(form.getFields()).toHaveLength(SAMPLES.length - 2);
    expect(form.getValues()).toEqual([]);
    // In the order of the definitions, because the form reads its filters in that order. A range
    // may lack one end: "founded" has only the latest date. A filter for "false" is set, unlike an
    // empty one.
    const texts = [
      'newsletter:false',
      'founded:|2024-05-04T23:59:59.000',
      'staff:10',
      'rate:1.500|2.125',
      'code:12-',
      'website:a.example',
      'notes:one',
      'story:1990',
      'best:1|3',
      'buys:2',
      'side:n|s',
      'markets:s',
      'size:500|1000',
      'partner:5',
      'payment:T-7',
    ];
    form.setValues(fromSearchParams(texts, SAMPLE_FIELDS));
    expect(toSearchParams(form.getValues())).toEqual(texts);
    form.clear();
    expect(form.getValues()).toEqual([]);
  });

  it('start with the only option selected, and offer it again once cleared', () => {
    const filter = new CustomValueForSearchField({ type: 'multiSelection', possibleValues: [HONEY] });
    const isReadOnly = () => filter.element.matches('.readOnly');
    // With a single option there is nothing to choose, so the filter is read-only until it is
    // cleared.
    expect([filter.getValue()?.enumeratedValues, isReadOnly()]).toEqual([[HONEY], true]);
    filter.setValue(null);
    expect([filter.getValue(), isReadOnly()]).toEqual([null, false]);
  });
});
