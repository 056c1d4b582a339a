import { CompatibilityHelper } from '@/client/utils/compatibility/CompatibilityHelper';
import { isRefusal } from '@/client/utils/decideOutcome';
import { getFileName } from '@/client/utils/entities/getFileName';
import { noteFailure } from '@/client/utils/failureNotes';
import type { ApiCallback } from '@/rest/ApiCallback';
import { ApiClient } from '@/rest/ApiClient';
import { OperationsApi } from '@/rest/api/customization/OperationsApi';
import { asCall, ask } from '@/rest/ask';
import type { FileToSend } from '@/rest/files/uploadFile';
import { OperationResultTypeEnum, OperationScopeEnum } from '@/rest/model/enums';
import { PageNotAvailableException } from '@/rest/model/errors/exceptions';
import { JsonHelper } from '@/rest/model/json/JsonHelper';
import type { CustomOperation } from '@/rest/model/operations/CustomOperation';
import type { RunOperationResult } from '@/rest/model/operations/RunOperationResult';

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

/** Loads all data of an operation, with its form. */
export function loadDataForRun(
  { scope, operation, contextId: id, prefilled }: DataForRunRequest,
  callback: ApiCallback<CustomOperation>,
): void {
  const request = { operation, extraQuery: prefilled };
  switch (scope) {
    case OperationScopeEnum.INTERNAL:
      OperationsApi.getOperationDataForRun(request, callback);
      break;
    case OperationScopeEnum.ADVERTISEMENT:
      OperationsApi.getAdOperationDataForRun({ ...request, ad: id }, callback);
      break;
    case OperationScopeEnum.RECORD:
      OperationsApi.getRecordOperationDataForRun({ ...request, id }, callback);
      break;
    case OperationScopeEnum.TRANSFER:
      OperationsApi.getTransferOperationDataForRun({ ...request, key: id }, callback);
      break;
    case OperationScopeEnum.CONTACT:
      OperationsApi.getContactOperationDataForRun({ ...request, id }, callback);
      break;
    case OperationScopeEnum.CONTACT_INFO:
      OperationsApi.getContactInfoOperationDataForRun({ ...request, id }, callback);
      break;
    case OperationScopeEnum.SYSTEM:
    case OperationScopeEnum.USER:
      OperationsApi.getOwnerOperationDataForRun({ ...request, owner: id }, callback);
      break;
    default:
      callback.onFailure(new PageNotAvailableException(`An operation of the scope ${scope} has no form`));
  }
}

/**
 * Runs an operation. A result without a type gets the type that the operation declares. If the server's script returned
 * a number as the content, it is turned into a text.
 */
export const run = asCall(
  async (
    { operation, scope, contextId, body, file }: RunRequest,
    onResponse,
  ): Promise<RunOperationResult> => {
    const format = CompatibilityHelper.getExportFormat(body);
    const result = await ask(
      ApiClient.runCustomOperation,
      {
        operation: operation.id ?? '',
        scope,
        entity: contextId,
        body,
        file,
        fileName: getFileName(operation),
        isDownload:
          operation.resultType === OperationResultTypeEnum.FILE_DOWNLOAD ||
          format === 'csv' ||
          format === 'pdf',
      },
      onResponse,
    ).catch((error: unknown) => {
      throw noteFailure(error, { isUnclear: mayHaveActed(operation, error) });
    });
    const content = JsonHelper.getString(result, 'content') ?? undefined;
    return { ...result, content, resultType: result?.resultType ?? operation.resultType };
  },
);

/** False for an operation that only finds something, such as an address, rows or a file: running it again is harmless. */
function mayHaveActed({ resultType }: CustomOperation, error: unknown): boolean {
  const { URL, EXTERNAL_REDIRECT, RESULT_PAGE, FILE_DOWNLOAD } = OperationResultTypeEnum;
  const isSearch = [URL, EXTERNAL_REDIRECT, RESULT_PAGE, FILE_DOWNLOAD].some((type) => type === resultType);
  return !isSearch && !isRefusal(error);
}
