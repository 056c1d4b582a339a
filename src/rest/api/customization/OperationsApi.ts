import { object, text } from '@/rest/api/kinds';
import { operations } from '@/rest/api/operations';
import type { CustomOperation } from '@/rest/model/operations/CustomOperation';
import type { RunOperationResult } from '@/rest/model/operations/RunOperationResult';

/** What another site passed when it led the user back to the application. */
export interface HttpRequestData {
  readonly parameters: Readonly<Record<string, string | null>>;
  readonly headers: Readonly<Record<string, string>>;
  readonly body: string | null;
}

/** `extraQuery` sends the values with which the operation's form is prefilled. */
const DATA_FOR_RUN = {
  extraQuery: true,
  result: object<CustomOperation>,
} as const;

export const OperationsApi = operations('OperationsApi', {
  getAdOperationDataForRun: {
    send: 'GET /marketplace/{ad}/operations/{operation}/data-for-run',
    ...DATA_FOR_RUN,
  },
  getContactInfoOperationDataForRun: {
    send: 'GET /contact-infos/{id}/operations/{operation}/data-for-run',
    ...DATA_FOR_RUN,
  },
  getContactOperationDataForRun: {
    send: 'GET /contact-list/{id}/operations/{operation}/data-for-run',
    ...DATA_FOR_RUN,
  },
  getOperationDataForRun: { send: 'GET /operations/{operation}/data-for-run', ...DATA_FOR_RUN },
  getOwnerOperationDataForRun: { send: 'GET /{owner}/operations/{operation}/data-for-run', ...DATA_FOR_RUN },
  getRecordOperationDataForRun: {
    send: 'GET /records/{id}/operations/{operation}/data-for-run',
    ...DATA_FOR_RUN,
  },
  /** The server's path is "transfer" here, but "transfers" for running such an operation. */
  getTransferOperationDataForRun: {
    send: 'GET /transfer/{key}/operations/{operation}/data-for-run',
    ...DATA_FOR_RUN,
  },
  runCustomOperationCallback: {
    send: 'POST /operations/callback/{id}',
    once: true,
    query: { token: text },
    optionalBody: { httpRequestData: object<HttpRequestData> },
    result: object<RunOperationResult>,
  },
});
