/*
 * Checks that `RecordForm` finds editable fields by internal name or by id, and shows no input for
 * a field that isn't listed.
 */
import { expect, it } from 'vitest';
import { FormPanel } from '@/client/widgets/forms/FormPanel';
import type { CustomField } from '@/rest/model/common/CustomField';
import { prepareFields } from '../../../../tests/fixtures/fieldTests';
import { RecordForm } from './RecordForm';

prepareFields();

it.each<[string, CustomField, string, boolean]>([
  ['by its internal name', { id: '7', internalName: 'item' }, 'item', true],
  ['by its id, as it has no internal name', { id: '7' }, '7', true],
  ['not at all', { id: '7' }, '8', false],
])('lets the user edit a field that the server lists %s', (_, names, listed, isEditable) => {
  const form = new RecordForm(new FormPanel(), {});
  const field: CustomField = { ...names, type: 'string', control: 'text' };
  // The record isn't new, since a new one has no locked fields. The value keeps the locked field
  // from being removed as empty.
  form.edit({ fields: [field], record: { customValues: { 7: 'Lamp' } }, editableFields: [listed] }, false);
  expect(form.getFields()[0]?.element.querySelector('input') !== null).toBe(isEditable);
});
