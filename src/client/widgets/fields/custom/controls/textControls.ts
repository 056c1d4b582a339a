/*
 * Builds the controls for text: a single line, a text area or a rich text editor, as the
 * definition's `control` says. All of them get their reading, writing and default from
 * `controlText`, and the first two add a placeholder. The single line also handles addresses,
 * masks, e-mail input and code scanning.
 */
import { isProfileField } from '@/client/utils/customFields/profileFields';
import { MaskedField } from '@/client/widgets/fields/text/MaskedField';
import { TextAreaField } from '@/client/widgets/fields/text/TextAreaField';
import { TextField } from '@/client/widgets/fields/text/TextField';
import { UrlField } from '@/client/widgets/fields/text/UrlField';
import { RichTextField } from '@/client/widgets/richText/RichTextField';
import type { CustomField } from '@/rest/model/common/CustomField';
import { MaskUtils } from '@/utils/MaskUtils';
import { isBlank, trimToEmpty } from '@/utils/MobileUtils';
import { UnsupportedFieldError, type ValueControl } from './Control';

/** @param scanCommand runs after a code was scanned, if the field's definition says so */
export function createTextControl(definition: CustomField, scanCommand?: (() => void) | null): ValueControl {
  switch (definition.control) {
    case 'text':
      return createLine(definition, scanCommand);
    case 'textarea': {
      const field = new TextAreaField();
      return {
        ...controlText(field, definition.defaultValue),
        setPlaceholder: (text) => field.setPlaceholder(text),
      };
    }
    case 'richEditor':
      // The editor gets no `setPlaceholder`, so callers must check that it exists.
      return controlText(new RichTextField(), definition.defaultValue);
    default:
      throw new UnsupportedFieldError(definition);
  }
}

function createLine(definition: CustomField, scanCommand?: (() => void) | null): ValueControl {
  const { type, pattern = '', defaultValue = '', showQrCodeScan = false } = definition;
  const isUrl = type === 'url';
  // An address ignores its pattern, whereas the search filter prefers the pattern.
  const isMasked = !isUrl && !isBlank(pattern);
  const field = isUrl ? new UrlField() : isMasked ? new MaskedField(pattern) : new TextField();
  if (isProfileField('email', definition)) field.setInputType('email');
  // The condition is evaluated when the callback runs, not when the field is created. Without a
  // command, nothing more happens after the scan.
  field.setScanEnabled(showQrCodeScan, () => definition.automaticallyProcessAfterScan && scanCommand?.());
  return {
    ...controlText(field, isMasked ? toMasked(pattern, defaultValue) : defaultValue),
    typed: field,
    setPlaceholder: (text) => field.setPlaceholder(text),
  };
}

function controlText(field: TextField | TextAreaField | RichTextField, defaultText = ''): ValueControl {
  return {
    field,
    isSilent: true,
    // Empty text is returned as a value, not as null, so clearing a field can be told from having
    // no value.
    read: () => ({ stringValue: field.getValue() }),
    // Surrounding spaces are removed, and a missing value empties the field.
    write: (value) => field.setValue(trimToEmpty(value?.stringValue)),
    applyDefault() {
      // A blank default leaves the current content alone.
      if (!isBlank(defaultText)) field.setValue(defaultText);
    },
    setReadOnly: () => field.setReadOnly(true),
  };
}

/** A text that doesn't match the mask is returned unchanged. */
function toMasked(mask: string, text: string): string {
  // This runs while the control is being created, so an exception for an unsuitable default would
  // prevent the whole field from being shown.
  try {
    return MaskUtils.apply(mask, text);
  } catch {
    return text;
  }
}
