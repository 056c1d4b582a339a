import { isBlank } from '@/utils/MobileUtils';
import { ConnectRequest, redirectFileOf } from './ConnectRequest';
import { HttpMethod } from './HttpMethod';
import { ServerMobileRestException } from './model/errors/exceptions';
import { ResponseHttpStatus } from './model/errors/ResponseHttpStatus';
import { begin, exchange, type RestRequest } from './RestRequest';
import { restSettings } from './restHooks';
import { getRootAddress, isHttps, isSameServer, withoutSlash } from './rootAddress';
import type { HttpRequest } from './sendHttp';

/**
 * Sends a request to the platform server, and calls its callback once. If no server responds, looks for the server's
 * new address.
 */
export function sendRequest<T>(request: RestRequest<T>): void {
  const { httpRequest, rootAddress } = begin(request);
  // The user may have changed to another server before this one fails: that must not get the request.
  const appUrl = restSettings.getAppUrl();
  exchange(request, httpRequest, (error) => {
    if (request.once && error instanceof Object) failuresOfOnce.add(error);
    if (appUrl && !isBlank(appUrl) && isUnanswered(error)) {
      findServerAgain(request, httpRequest, rootAddress, appUrl, error);
    } else {
      request.callback.onFailure(error);
    }
  });
}

/** The errors of requests that must not be carried out twice. */
const failuresOfOnce = new WeakSet<object>();

/** Whether the request that has failed with this error must not be carried out twice. */
export function isFailureOfOnce(error: unknown): boolean {
  return error instanceof Object && failuresOfOnce.has(error);
}

/** Whether nothing responded, or only a proxy in place of the platform server. A timeout doesn't count. */
function isUnanswered(error: unknown): boolean {
  return (
    error instanceof ServerMobileRestException &&
    error.errorJson === null &&
    error.status !== ResponseHttpStatus.TIMED_OUT
  );
}

/**
 * Looks for the new address of a server that has moved. A redirect file at the address that the user once entered
 * contains the new one.
 */
function findServerAgain<T>(
  request: RestRequest<T>,
  httpRequest: HttpRequest,
  sentTo: string,
  appUrl: string,
  firstError: unknown,
): void {
  const { method, once, callback } = request;
  const fail = (error: unknown) => callback.onFailure(error);
  // For a server with https, ask by https whatever the user has entered: anybody in the network can answer by http.
  const scheme = isHttps(sentTo) || isHttps(appUrl) ? 'https' : 'http';
  const site = `${scheme}://${appUrl.replace(/^https?:\/\//i, '')}`;
  const file = { address: redirectFileOf(site), isRedirectFile: true };
  new ConnectRequest([file], (found, error, isSecure) => {
    // The user may have changed to another server meanwhile.
    if (found === null || restSettings.getAppUrl() !== appUrl) {
      fail(firstError);
      return;
    }
    if (!isSameServer(found, sentTo)) restSettings.setRootUrl(found, isSecure);
    const rootAddress = getRootAddress() ?? withoutSlash(found);
    if (once) {
      // Don't send it again: the new address may be another name of a server that has carried the request out.
      fail(firstError);
    } else if (error) {
      fail(error);
    } else if (method === HttpMethod.GET || !isSameServer(rootAddress, sentTo)) {
      // Send the original headers, because another user may be logged in by now.
      const address = rootAddress + httpRequest.address.slice(sentTo.length);
      exchange(request, { ...httpRequest, address }, fail);
    } else {
      // Don't send it again: the same server may have carried the request out, though its response was lost.
      fail(firstError);
    }
  }).start();
}
