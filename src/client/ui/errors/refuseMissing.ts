import { shell } from '@/client/utils/shell';
import { message, messageHtml } from '@/client/utils/text/TranslationHelper';
import type { PageInputs } from '@/client/widgets/forms/PageInputs';
import { InputErrorCode } from '@/rest/model/enums';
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
  const error = {
    code: InputErrorCode.VALIDATION,
    properties: Object.keys(missing),
    propertyErrors: Object.fromEntries(errors),
  };
  inputs.showValidationErrors(error);
  shell().notices.showError(messageHtml('GENERAL.error.validation', buildValidationErrorList(error)));
}
