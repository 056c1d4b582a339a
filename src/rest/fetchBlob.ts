import { host } from '@/host/HostLibrary';
import { getHeadersFor } from './authentication';
import { HttpMethod } from './HttpMethod';
import type { ResponseCallback } from './ResponseCallback';
import { isSuccess } from './RestRequest';
import { sendHttp } from './sendHttp';

interface Fetch {
  readonly callbacks: Set<ResponseCallback>;
  end: () => void;
}

/** The pictures in flight: the rows of a list often show the same picture. */
const running = new Map<string, Fetch>();

/**
 * Fetches a picture that needs credentials, and passes it as a `data:` address. No notice is shown on a failure.
 * @returns to be called when the picture isn't needed any more. The request ends once nobody waits for it.
 */
export function fetchBlob(address: string, callback: ResponseCallback): () => void {
  const headers = getHeadersFor(address);
  const key = JSON.stringify([address, ...headers]);
  const fetch = running.get(key) ?? { callbacks: new Set(), end: () => {} };
  const { callbacks } = fetch;
  const leave = () => {
    callbacks.delete(callback);
    if (callbacks.size === 0) fetch.end();
  };
  callbacks.add(callback);
  if (running.has(key)) return leave;

  running.set(key, fetch);
  const finish = (tell = (one: ResponseCallback) => one.onFailure('')) => {
    running.delete(key);
    callbacks.forEach(tell);
  };
  fetch.end = sendHttp(
    { method: HttpMethod.GET, address, headers, isBinary: true },
    {
      onAnswer(answer) {
        if (!isSuccess(answer) || !answer.content) return finish();
        host.blobToB64(answer.content, {
          success: (dataAddress) => finish((one) => one.onSuccess(dataAddress)),
          error: () => finish(),
        });
      },
      onFailure: () => finish(),
    },
  );
  return leave;
}
