import { host } from '@/host/HostLibrary';
import { getHeadersFor } from './authentication';
import { HttpMethod } from './HttpMethod';
import type { ResponseCallback } from './ResponseCallback';
import { isSuccess } from './RestRequest';
import { sendHttp } from './sendHttp';

/** Fetches a picture that needs credentials, as a data address. One that can't be fetched stays away in silence. */
export function fetchBlob(address: string, callback: ResponseCallback): void {
  const request = { method: HttpMethod.GET, address, headers: getHeadersFor(address), isBinary: true };
  sendHttp(request, {
    onAnswer(answer) {
      if (!isSuccess(answer) || !answer.content) return;
      host.blobToB64(answer.content, {
        success: (dataAddress) => callback.onSuccess(dataAddress),
        error: () => callback.onFailure(''),
      });
    },
    onFailure() {},
  });
}
