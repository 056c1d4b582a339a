import { isBlank } from '@/utils/MobileUtils';
import { ConnectRequest, isHttps, redirectFileOf } from './ConnectRequest';
import { HttpMethod } from './HttpMethod';
import { ServerMobileRestException } from './model/errors/exceptions';
import { ResponseHttpStatus } from './model/errors/ResponseHttpStatus';
import { begin, exchange, type RestRequest } from './RestRequest';
import { restSettings } from './restHooks';
import { getRootAddress, isSameServer, withoutSlash } from './rootAddress';
import type { HttpRequest } from './sendHttp';

/**
 * Sends a request to the platform server; its callback gets one outcome.
 * When no server answers, the server's new address is looked for.
 */
export function sendRequest<T>(request: RestRequest<T>): void {
  begin(request, (httpRequest, rootAddress) =>
    exchange(request, httpRequest, (error) => {
      const appUrl = restSettings.getAppUrl();
      if (appUrl && !isBlank(appUrl) && isUnanswered(error)) {
        findServerAgain(request, httpRequest, rootAddress, appUrl, error);
      } else {
        request.callback.onFailure(error);
      }
    }),
  );
}

/** Whatever answered, if anything did, wasn't the platform server. */
function isUnanswered(error: unknown): boolean {
  return (
    error instanceof ServerMobileRestException &&
    error.errorJson === null &&
    error.status !== ResponseHttpStatus.TIMED_OUT
  );
}

/** A server that moved leaves a file with its new address at the address that the user once entered. */
function findServerAgain<T>(
  request: RestRequest<T>,
  httpRequest: HttpRequest,
  sentTo: string,
  appUrl: string,
  firstError: unknown,
): void {
  const { method, once, callback } = request;
  const fail = (error: unknown) => callback.onFailure(error);
  // The user may have left out the scheme.
  const site = /^https?:/i.test(appUrl) ? appUrl : `${isHttps(sentTo) ? 'https' : 'http'}://${appUrl}`;
  const file = { address: redirectFileOf(site), isRedirectFile: true, isSecure: isHttps(sentTo) };
  new ConnectRequest([file], (found, error) => {
    // Meanwhile the user may have turned to another server.
    if (found === null || restSettings.getAppUrl() !== appUrl) {
      fail(firstError);
      return;
    }
    if (!isSameServer(found, sentTo)) restSettings.setRootUrl(found);
    const rootAddress = getRootAddress() ?? withoutSlash(found);
    if (once) {
      // The new address may be another name of the server that has carried it out.
      fail(firstError);
    } else if (error) {
      fail(error);
    } else if (method === HttpMethod.GET || !isSameServer(rootAddress, sentTo)) {
      // With its own headers: by now another user may be logged in.
      const address = rootAddress + httpRequest.address.slice(sentTo.length);
      exchange(request, { ...httpRequest, address }, fail);
    } else {
      // The same server may have carried out the first one, though its answer got lost.
      fail(firstError);
    }
  }).start();
}
