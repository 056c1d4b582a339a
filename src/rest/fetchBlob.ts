import { host } from '@/host/HostLibrary';
import { getHeadersFor } from './authentication';
import { HttpMethod } from './HttpMethod';
import type { ResponseCallback } from './ResponseCallback';
import { isSuccess } from './RestRequest';
import { sendHttp } from './sendHttp';

/** The callbacks that wait for each picture in flight: the rows of a list often show the same picture. */
const waiting = new Map<string, ResponseCallback[]>();

/** Fetches a picture that needs credentials, and passes it as a `data:` address. No notice is shown on a failure. */
export function fetchBlob(address: string, callback: ResponseCallback): void {
  const headers = getHeadersFor(address);
  const key = JSON.stringify([address, ...headers]);
  const callbacks = waiting.get(key) ?? [];
  callbacks.push(callback);
  if (waiting.has(key)) return;
  waiting.set(key, callbacks);
  const end = (tell = (one: ResponseCallback) => one.onFailure('')) => {
    waiting.delete(key);
    callbacks.forEach(tell);
  };
  sendHttp(
    { method: HttpMethod.GET, address, headers, isBinary: true },
    {
      onAnswer(answer) {
        if (!isSuccess(answer) || !answer.content) return end();
        host.blobToB64(answer.content, {
          success: (dataAddress) => end((one) => one.onSuccess(dataAddress)),
          error: () => end(),
        });
      },
      onFailure: () => end(),
    },
  );
}
