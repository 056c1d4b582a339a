/*
 * Checks what createViewWidget makes of different custom field values, and how addAddresses shows
 * addresses in a form. Both tests look at the resulting DOM, after a shared setup of global
 * values.
 */
import { beforeEach, expect, it } from 'vitest';
import { elementOf } from '@/client/widgets/core/AbstractWidget';
import { addAddresses } from '@/client/widgets/maps/addAddresses';
import { getLocalStorage } from '@/host/storage';
import type { CustomFieldValue } from '@/rest/model/common/CustomField';
import { readBundle } from '../../../../scripts/keys.mjs';
import { createViewWidget } from './createViewWidget';
import { FormPanel } from './FormPanel';

beforeEach(() => {
  Object.assign(globalThis, {
    keys: readBundle().texts,
    getLocalStorage,
    // Returns the markup unchanged, so no scaling gets into what the tests compare.
    applyScaleFactor: (markup: string) => markup,
  });
});

// A string must occur somewhere in the widget's inner markup, while null means that no widget is
// made at all. The two url rows differ in the result: the first becomes an anchor, the second
// stays text.
it.each<[CustomFieldValue, string | null]>([
  [{ field: { type: 'url' }, stringValue: 'a.example' }, '<a class="labelFieldNormal"'],
  [{ field: { type: 'url' }, stringValue: 'javascript://a%0Aalert(1)' }, 'javascript://a%0Aalert(1)'],
  [{ field: { type: 'text', control: 'textarea' }, stringValue: 'a\n<b>' }, 'a\n&lt;b&gt;'],
  [{ field: { type: 'richText', control: 'richEditor' }, stringValue: '<p>a</p>' }, 'a'],
  [{ field: { type: 'image' }, imageValues: [{ id: '1', name: 'a.png' }] }, 'a.png'],
  [{ field: { type: 'image' }, imageValues: [] }, null],
  [{ field: { type: 'string' }, stringValue: ' ' }, null],
  [{ field: { type: 'boolean' }, booleanValue: false }, 'No'],
  [{}, null],
])('shows %j as %j', (value, markup) => {
  const view = createViewWidget(value);
  if (markup === null) expect(view).toBeNull();
  else expect(view && elementOf(view).innerHTML).toContain(markup);
});

it('shows each address in a box, and enables the map only for those with a position', () => {
  const form = new FormPanel();
  const shown: unknown[] = [];
  const addresses = [
    { name: 'Home', city: 'Rocha' },
    { name: 'Shop', city: 'Minas', location: { latitude: 1, longitude: 2 } },
  ];
  addAddresses(form, addresses, { showOnMap: (address) => shown.push(address.name) });
  // Clicks the buttons of both addresses. Home has no location, so its name must be missing from
  // the list that the callback fills.
  for (const button of form.element.querySelectorAll('button')) button.click();
  expect(shown).toEqual(['Shop']);
  const boxes = [...form.element.querySelectorAll('.infoBox')];
  expect(boxes.map((box) => box.querySelector('h3')?.textContent)).toEqual(['Home', 'Shop']);
});
