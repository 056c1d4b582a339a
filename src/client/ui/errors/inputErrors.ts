/*
 * Turns a response that refuses the user's input into notices and marked fields. The code in the
 * body picks a rule through byCode. A validation error becomes an HTML list of the server's
 * messages, and its fields are marked on the current page as well. The list builder works on any
 * InputError, so one composed in the client can be shown in the same form.
 */
import { toFileSize } from '@/client/model/files/FileSize';
import { getFailureNote } from '@/client/utils/failureNotes';
import { formatter } from '@/client/utils/format/MobileFormatter';
import { shell } from '@/client/utils/shell';
import { InputErrorCode } from '@/rest/model/enums';
import type { InputError } from '@/rest/model/errors/InputError';
import { JsonHelper } from '@/rest/model/json/JsonHelper';
import { Html } from '@/utils/Html';
import { byCode, showError } from './rules';

type Messages = readonly (string | null)[];

export const handleUnprocessableEntityRestError = byCode<typeof InputErrorCode, InputError>(InputErrorCode, {
  validation: (error) => {
    showError('GENERAL.error.validation', buildValidationErrorList(error));
    // The notice is shown in either case, but a failure noted as late leaves the fields of the
    // current page unmarked.
    if (!getFailureNote(error).isLate)
      shell().navigation.getCurrentPage()?.inputs.showValidationErrors(error);
    return true;
  },
  maxItems: (error) => showError('GENERAL.error.maxItems', JsonHelper.getInteger(error, 'maxItems')),
  dataConversion: 'GENERAL.error.coercion',
  queryParse: 'GENERAL.error.queryParse',
  fileUploadSize: (error) => {
    const size = toFileSize(JsonHelper.getDouble(error, 'maxFileSize'));
    // Without a usable limit there is no number to show, so the general text takes its place.
    return size === null
      ? showError('GENERAL.error.coercion')
      : showError('GENERAL.error.maxFileSize', formatter().formatFileSize(size));
  },
  aggregated: null,
  missingParameter: null,
});

/** All messages of the server as a list; empty when the server only names the fields. */
export function buildValidationErrorList(error: InputError): Html {
  const { generalErrors = [], properties, propertyErrors, customFields, customFieldErrors } = error;
  const lists = [
    ...(generalErrors.length > 0 ? [generalErrors] : []),
    ...inOrder(properties, propertyErrors),
    ...inOrder(customFields, customFieldErrors),
  ];
  if (lists.length === 0) return Html.EMPTY;
  return Html.format`:<ul>${Html.join(lists.map(toItems))}</ul>`;
}

function inOrder(
  names: readonly string[] | null | undefined,
  errors: Readonly<Record<string, Messages>> | null | undefined,
): Messages[] {
  // Names alone give no list. With errors, the names set the order, so ['b', 'a'] puts the
  // messages of b first; without names, the keys of the object do.
  if (!errors || Object.keys(errors).length === 0) return [];
  return (names?.length ? names : Object.keys(errors)).map((name) => errors[name] ?? []);
}

function toItems(messages: Messages): Html {
  const separator = '</li><li>';
  return Html.format`<li>${Html.join(
    messages.map((text) => text ?? ''),
    separator,
  )}</li>`;
}
