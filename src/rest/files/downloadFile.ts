import { host } from '@/host/HostLibrary';
import { getHeadersFor } from '@/rest/authentication';
import { HttpMethod } from '@/rest/HttpMethod';
import type { StoredFile } from '@/rest/model/common/StoredFile';
import { FileException, ServerMobileRestException } from '@/rest/model/errors/exceptions';
import { ResponseHttpStatus } from '@/rest/model/errors/ResponseHttpStatus';
import { FileDownloadResponseCallback } from '@/rest/PlatformResponseCallback';
import type { ResponseCallback } from '@/rest/ResponseCallback';
import { isSuccess, toServerException } from '@/rest/RestRequest';
import { restHooks } from '@/rest/restHooks';
import { type HttpAnswer, type HttpRequest, sendHttp } from '@/rest/sendHttp';
import { trimToEmpty } from '@/utils/MobileUtils';
import { RequestHeader } from '../RequestHeader';
import { getDownloadFileName } from './fileNames';

/** The addresses of the downloads in flight, so that a second tap doesn't save a file twice. */
const running = new Set<string>();

/** Saves a file of the server on the phone, and shows a notice. */
export function downloadFile({ name = '' }: StoredFile, address: string): void {
  if (running.has(address)) return;
  running.add(address);
  const end = () => running.delete(address);
  const fail = (error: unknown) => {
    end();
    restHooks.handleSideError(error);
  };
  const request = { method: HttpMethod.GET, address, headers: getHeadersFor(address) };
  host.ensureDownloadsFolder(
    () => save(request, name, new FileDownloadResponseCallback(end), fail),
    () => fail(downloadFailure()),
  );
}

/**
 * Saves the response to a request as a file.
 * @param saved called when the phone has saved the file, or failed to
 * @param fail called with the error if the request fails, so that there is nothing to save
 */
export function save(
  request: HttpRequest,
  baseName: string,
  saved: ResponseCallback,
  fail: (error: unknown) => void,
): void {
  sendHttp(
    { ...request, isBinary: true },
    {
      onAnswer(answer) {
        if (!isSuccess(answer) || !answer.content) {
          errorOf(answer).then(fail);
          return;
        }
        host.download(answer.content, getDownloadFileName(baseName, answer), {
          success: () => saved.onSuccess(''),
          error: (error) => saved.onFailure(String(error)),
        });
      },
      onFailure: fail,
    },
  );
}

export function downloadFailure(): FileException {
  return new FileException(restHooks.getText('downloadFailed'));
}

async function errorOf(answer: HttpAnswer): Promise<unknown> {
  if (answer.status === 0) return new ServerMobileRestException(ResponseHttpStatus.INVALID_REQUEST, null);
  const type = trimToEmpty(answer.getHeader(RequestHeader.CONTENT_TYPE)).toLowerCase();
  if (!type.startsWith('application/json') || !answer.content) return downloadFailure();
  return toServerException({ ...answer, text: await answer.content.text() });
}
