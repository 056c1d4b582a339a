import { isOlderThan } from '@/rest/isOlderThan';
import type { CustomOperation } from '@/rest/model/operations/CustomOperation';
import type { RecordsDataForSearch } from '@/rest/model/operations/CustomRecord';
import { isBlank } from '@/utils/MobileUtils';

/** The file format in which the results of an operation are requested. */
export function getExportFormat(body: {
  readonly exportFormat?: string;
  readonly pageContext?: string;
}): string | null {
  return (isOlderThan(15, 0) ? body.pageContext : body.exportFormat) ?? null;
}

export function hasFileUpload(operation: CustomOperation): boolean {
  return !isOlderThan(11, 0) && operation.hasFileUpload === true;
}

export function canCreateRecord(data: RecordsDataForSearch | null): boolean {
  return (isOlderThan(17, 0) ? data?.create : data?.canCreate) === true;
}

/** Whether an operation can run without its form being shown first. */
export function canRunWithoutForm(operation: CustomOperation): boolean {
  if (isOlderThan(11, 0)) return operation.canRunDirectly === true;
  const { missingRequiredParameters, missingOptionalParameters } = operation;
  if (
    operation.showForm === 'always' ||
    operation.hasFileUpload ||
    operation.requireConfirmationPassword ||
    missingRequiredParameters?.length
  ) {
    return false;
  }
  return (
    operation.resultType === 'resultPage' ||
    !missingOptionalParameters?.length ||
    !asksForOptionalParameters(operation)
  );
}

function asksForOptionalParameters(operation: CustomOperation): boolean {
  return isOlderThan(13, 0)
    ? operation.showFormForMissingOptionalParameters !== false
    : (operation.showForm ?? 'missingAny') === 'missingAny';
}

/**
 * Whether the page of an operation runs the operation as soon as it opens.
 * @param prefilled the values that the page was opened with, by the names of their fields
 */
export function canRunDirectly(
  operation: CustomOperation,
  prefilled: ReadonlyMap<string, string | null>,
): boolean {
  const isResultPage = operation.resultType === 'resultPage';
  const searches = operation.searchAutomatically === true;
  if (!isOlderThan(11, 0)) return canRunWithoutForm(operation) && (!isResultPage || searches);

  const missing = (operation.formParameters ?? []).filter(({ internalName = '' }) =>
    isBlank(prefilled.get(internalName)),
  );
  if (operation.confirmationPasswordInput || missing.some(({ required }) => required)) return false;
  if (isResultPage) return searches;
  return (
    missing.length === 0 ||
    (operation.scope === 'internal' && operation.showFormForMissingParameters === false)
  );
}

/**
 * Calls `receive` with the question that the user must confirm before the operation runs, or with null if none is set.
 * @param loadData loads the whole operation: what a server before 4.11 sends first lacks the text of the question
 */
export function confirmWithText(
  operation: CustomOperation,
  loadData: (receive: (data: CustomOperation) => void) => void,
  receive: (text: string | null) => void,
): void {
  if (isOlderThan(11, 0) && operation.hasConfirmationText) {
    loadData(({ confirmationText = null }) => receive(confirmationText));
  } else receive((!isOlderThan(11, 0) && operation.confirmationText) || null);
}
