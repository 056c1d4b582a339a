import { shell } from '@/client/utils/shell';
import { message, messageHtml } from '@/client/utils/text/TranslationHelper';
import type { PageInputs } from '@/client/widgets/forms/PageInputs';
import type { InputError } from '@/rest/model/errors/InputError';
import { buildValidationErrorList } from './inputErrors';

/**
 * Marks all fields that the user still has to fill in, and names them in one notice.
 * @param missing the labels of the fields, by their properties
 */
export function refuseMissing(inputs: PageInputs, missing: Readonly<Record<string, string>>): void {
  const errors = Object.entries(missing).map(([property, label]) => [
    property,
    [message('GENERAL.error.required', label)],
  ]);
  const error: InputError = {
    code: 'validation',
    properties: Object.keys(missing),
    propertyErrors: Object.fromEntries(errors),
  };
  inputs.showValidationErrors(error);
  shell().notices.showError(messageHtml('GENERAL.error.validation', buildValidationErrorList(error)));
}
