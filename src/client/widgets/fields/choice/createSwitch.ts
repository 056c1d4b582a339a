import type { PlainKey } from '@/client/utils/text/KeyArguments';
import { message } from '@/client/utils/text/TranslationHelper';
import { BooleanField } from './BooleanField';

/** A switch after its label. A read-only one shows "Yes" or "No". */
export function createSwitch(label: PlainKey, value = false, isReadOnly = false): BooleanField {
  const field = new BooleanField({ label: message(label), checkBoxFirst: false });
  field.setValue(value);
  if (isReadOnly) field.setReadOnly(true);
  return field;
}
