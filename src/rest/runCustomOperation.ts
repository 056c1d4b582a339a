/*
 * Runs an operation by a POST whose path depends on its scope, and reports the outcome through the
 * callback. Old servers get the parameters as JSON, newer ones as a form that can also carry a
 * file. An ordinary run goes through sendRequest and is answered with the server's result. A
 * download bypasses it: the response is saved in the downloads folder, and a notification made
 * here stands in for the result.
 */
import { host } from '@/host/HostLibrary';
import type { ApiCallback } from './ApiCallback';
import { downloadFailure, save } from './files/downloadFile';
import { toFileName } from './files/fileNames';
import type { FileToSend } from './files/uploadFile';
import { HttpMethod } from './HttpMethod';
import { isOlderThan } from './isOlderThan';
import { NotificationLevelEnum, OperationResultTypeEnum, OperationScopeEnum } from './model/enums';
import { UnsupportedMobileOperationException } from './model/errors/exceptions';
import type { RunOperationResult } from './model/operations/RunOperationResult';
import { PlatformResponseCallback } from './PlatformResponseCallback';
import { ResponseCallback } from './ResponseCallback';
import { begin, type RestRequest } from './RestRequest';
import { restHooks } from './restHooks';
import { sendRequest } from './sendRequest';

const ACCEPT =
  'application/json,text/plain,text/html,text/css,text/yaml,text/javascript,text/csv,image/jpeg,image/gif,image/png,application/pdf,application/zip,image/svg+xml,application/octet-stream';

/** The beginning of the path, before "/operations", by scope. "{entity}" is replaced by the entity's key. */
const SCOPE_PATHS: Readonly<Record<OperationScopeEnum, string>> = {
  [OperationScopeEnum.ADVERTISEMENT]: '/marketplace/{entity}',
  [OperationScopeEnum.RECORD]: '/records/{entity}',
  [OperationScopeEnum.TRANSFER]: '/transfers/{entity}',
  [OperationScopeEnum.CONTACT]: '/contact-list/{entity}',
  [OperationScopeEnum.CONTACT_INFO]: '/contact-infos/{entity}',
  [OperationScopeEnum.USER]: '/{entity}',
  [OperationScopeEnum.SYSTEM]: '/{entity}',
  [OperationScopeEnum.MENU]: '',
  [OperationScopeEnum.BULK_ACTION]: '',
  [OperationScopeEnum.INTERCEPTOR_ACTION]: '',
  [OperationScopeEnum.INTERNAL]: '',
};

export interface OperationRun {
  readonly operation: string;
  readonly scope: OperationScopeEnum;
  /**
   * The key of what the operation runs on, which depends on its scope: an advertisement, a record, an owner and so on.
   */
  readonly entity: string;
  readonly body: object;
  readonly file?: FileToSend | null;
  /** Whether the result is a file. It's saved as `fileName`, unless the server gives it a name. */
  readonly isDownload?: boolean;
  readonly fileName: string;
}

/**
 * Runs an operation that the server's administration defined. Servers before 4.11 can neither receive nor send files.
 */
export function runCustomOperation(run: OperationRun, callback: ApiCallback<RunOperationResult>): void {
  const { operation, scope, entity, body, file, isDownload, fileName } = run;
  const isOldServer = isOlderThan(11, 0);
  if (isOldServer && isDownload) {
    // Fails before anything is sent, so the operation hasn't run on the server.
    callback.onFailure(new UnsupportedMobileOperationException(restHooks.getText('downloadUnsupported')));
    return;
  }

  // For a transfer, a newer server's path is
  // "/transfers/{entity}/operations/{operation}/run-upload". As `once` is set, sendRequest doesn't
  // repeat the request at a server's new address: the operation may have been carried out though
  // its response was lost.
  const request = {
    method: HttpMethod.POST,
    path: `${SCOPE_PATHS[scope]}/operations/{operation}/${isOldServer ? 'run' : 'run-upload'}`,
    pathParameters: new Map([
      ['entity', entity],
      ['operation', operation],
    ]),
    accept: ACCEPT,
    once: true,
    // Only a cast: the shape of the answer isn't checked here.
    convert: (answer: unknown) => answer as RunOperationResult,
    callback,
  };
  if (isOldServer) {
    sendRequest({ ...request, body, contentType: 'application/json' });
    return;
  }

  // Without a time limit, since the limit would cover the whole transfer, and a large file can
  // take long. No content type is named, because the browser has to add the form's boundary to it.
  const form = { ...request, body: toForm(body, file), timeout: 0 };
  if (isDownload) runForFile(form, toFileName(fileName));
  else sendRequest(form);
}

/**
 * Uses begin directly instead of sendRequest, so a failure goes straight to the callback, without
 * a search for the server's new address.
 */
function runForFile(request: RestRequest<RunOperationResult>, fileName: string): void {
  const { callback } = request;
  const fail = (error: unknown) => callback.onFailure(error);
  const saved = ResponseCallback.of(
    () => callback.onSuccess(savedResult()),
    () => fail(downloadFailure()),
  );
  const { httpRequest } = begin(request);
  // Saving, and with it the request, waits for the folder. If the folder can't be had, the
  // operation isn't run at all.
  host.ensureDownloadsFolder(
    () => save(httpRequest, fileName, saved, fail),
    (error) => fail(PlatformResponseCallback.createException(toErrorText(error))),
  );
}

/**
 * The response to a download is the file itself, so callers get this notification in the form of
 * an ordinary result.
 */
function savedResult(): RunOperationResult {
  return {
    resultType: OperationResultTypeEnum.NOTIFICATION,
    notificationLevel: NotificationLevelEnum.INFORMATION,
    notification: restHooks.getText('fileDownloaded'),
  };
}

/**
 * An error object is written as JSON, as in {"code":1}, because a plain conversion to a string
 * would give "[object Object]".
 */
function toErrorText(error: unknown): string {
  return typeof error === 'string' ? error : JSON.stringify(error);
}

function toForm(body: object, file?: FileToSend | null): FormData {
  const form = new FormData();
  const params = JSON.stringify(body);
  // A Blob gives the part its own content type, application/json; a plain string is sent as a
  // simple text field without one.
  form.append('params', isOlderThan(17, 0) ? params : new Blob([params], { type: 'application/json' }));
  if (file) form.append('file', file.file, file.name);
  return form;
}
