import { CompatibilityHelper } from '@/client/utils/compatibility/CompatibilityHelper';
import { isUndone } from '@/client/utils/decideOutcome';
import { getFileName } from '@/client/utils/entities/getFileName';
import { noteFailure } from '@/client/utils/failureNotes';
import { OperationsApi } from '@/rest/api/customization/OperationsApi';
import { askForPage, type Paging } from '@/rest/ask';
import type { FileToSend } from '@/rest/files/uploadFile';
import { OperationResultTypeEnum, OperationScopeEnum } from '@/rest/model/enums';
import { PageNotAvailableException } from '@/rest/model/errors/exceptions';
import { JsonHelper } from '@/rest/model/json/JsonHelper';
import type { CustomOperation } from '@/rest/model/operations/CustomOperation';
import type { RunOperationResult } from '@/rest/model/operations/RunOperationResult';
import { runCustomOperation } from '@/rest/runCustomOperation';
import { isBlank } from '@/utils/MobileUtils';

/** The values with which a link or a page prefills an operation's form, by the names of the fields. */
export type PrefilledParameters = ReadonlyMap<string, string | null>;

interface OperationContext {
  readonly scope: OperationScopeEnum;
  /** The id of what the operation runs on: a user, an advertisement, a record and so on, depending on the scope. */
  readonly contextId: string;
}

export interface DataForRunRequest extends OperationContext {
  readonly operation: string;
  readonly prefilled?: PrefilledParameters | null;
}

export interface RunBody {
  readonly formParameters: Readonly<Record<string, string | null>>;
  readonly confirmationPassword?: string | null;
  readonly page?: number;
  readonly pageSize?: number | null;
  readonly scannedQrCode?: string | null;
  readonly exportFormat?: string;
  readonly pageContext?: string;
}

export interface RunRequest extends OperationContext {
  readonly operation: CustomOperation;
  readonly body: RunBody;
  readonly file?: FileToSend | null;
}

/** If the result has rows, it also tells which page of them they are. */
export type RunResult = RunOperationResult & Paging;

/** Loads all data of an operation, with its form. */
export async function loadDataForRun({
  scope,
  operation,
  contextId: id,
  prefilled,
}: DataForRunRequest): Promise<CustomOperation> {
  const request = { operation, extraQuery: prefilled };
  switch (scope) {
    case OperationScopeEnum.INTERNAL:
      return OperationsApi.getOperationDataForRun(request);
    case OperationScopeEnum.ADVERTISEMENT:
      return OperationsApi.getAdOperationDataForRun({ ...request, ad: id });
    case OperationScopeEnum.RECORD:
      return OperationsApi.getRecordOperationDataForRun({ ...request, id });
    case OperationScopeEnum.TRANSFER:
      return OperationsApi.getTransferOperationDataForRun({ ...request, key: id });
    case OperationScopeEnum.CONTACT:
      return OperationsApi.getContactOperationDataForRun({ ...request, id });
    case OperationScopeEnum.CONTACT_INFO:
      return OperationsApi.getContactInfoOperationDataForRun({ ...request, id });
    case OperationScopeEnum.SYSTEM:
    case OperationScopeEnum.USER:
      return OperationsApi.getOwnerOperationDataForRun({ ...request, owner: id });
    default:
      throw new PageNotAvailableException(`An operation of the scope ${scope} has no form`);
  }
}

/**
 * Runs an operation. A result without a type gets the type that the operation declares. If the server's script returned
 * a number as the content, it is turned into a text.
 */
export async function run({ operation, scope, contextId, body, file }: RunRequest): Promise<RunResult> {
  const format = CompatibilityHelper.getExportFormat(body);
  const request = {
    operation: operation.id ?? '',
    scope,
    entity: contextId,
    body,
    file,
    fileName: getFileName(operation),
    isDownload:
      operation.resultType === OperationResultTypeEnum.FILE_DOWNLOAD || format === 'csv' || format === 'pdf',
  };
  const [result, paging] = await askForPage<RunOperationResult>((callback) =>
    runCustomOperation(request, callback),
  ).catch((error: unknown) => {
    throw noteFailure(error, { isUnclear: !isUndone(error) && mayAct(operation, body) });
  });
  const content = JsonHelper.getString(result, 'content') ?? undefined;
  return { ...result, ...paging, content, resultType: result?.resultType ?? operation.resultType };
}

/** Whether the user has to agree or to enter a credential before the operation runs: then it does more than to search. */
export function asksFirst({ confirmationText, confirmationPasswordInput }: CustomOperation): boolean {
  return !isBlank(confirmationText) || Boolean(confirmationPasswordInput);
}

/** False for a run that only finds something, such as an address, rows or a file: running it again is harmless. */
export function mayAct(operation: CustomOperation, body: RunBody): boolean {
  const { URL, EXTERNAL_REDIRECT, RESULT_PAGE, FILE_DOWNLOAD } = OperationResultTypeEnum;
  const { resultType } = operation;
  const finds = [URL, EXTERNAL_REDIRECT, RESULT_PAGE, FILE_DOWNLOAD].some((type) => type === resultType);
  const bringsMore = Boolean(body.page) || CompatibilityHelper.getExportFormat(body) !== null;
  return !finds || (asksFirst(operation) && !bringsMore);
}
