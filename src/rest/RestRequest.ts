import { host } from '@/host/HostLibrary';
import { dropNulls } from '@/utils/Maybe';
import { isBlank } from '@/utils/MobileUtils';
import { type ApiCallback, ProgressApiCallback, type RestResponse } from './ApiCallback';
import {
  getAuthenticationHeaders,
  noteRefusedSession,
  setAccessClientToken,
  toHeaders,
} from './authentication';
import { buildPath, type PathParameters, type QueryParameters } from './buildPath';
import type { HttpMethod } from './HttpMethod';
import { ConnectionException, ServerMobileRestException } from './model/errors/exceptions';
import { fromStatus } from './model/errors/ResponseHttpStatus';
import { JSONUtils, type JsonObject } from './model/json/JsonHelper';
import { RequestHeader } from './RequestHeader';
import { restHooks, restSettings } from './restHooks';
import { getRootAddress } from './rootAddress';
import { type HttpAnswer, type HttpRequest, sendHttp } from './sendHttp';

/** What a request sends. */
export interface RequestParts {
  readonly method: HttpMethod;
  /** Below "/api", each parameter in braces: "/files/{id}/content". */
  readonly path: string;
  readonly pathParameters?: PathParameters;
  readonly queryParameters?: QueryParameters;
  readonly headers?: Readonly<Record<string, string | null | undefined>>;
  /** Texts and forms are sent as they are, objects and lists as JSON. */
  readonly body?: string | FormData | object | null;
  readonly accept?: string | null;
  readonly contentType?: string | null;
  /** In ms. If missing, the general timeout is used. */
  readonly timeout?: number;
  /** If true, the application never repeats the request, not even when it finds that the server has a new address. */
  readonly once?: boolean;
}

/** One request to the platform server, and what to do with its response. */
export interface RestRequest<T> extends RequestParts {
  /** Makes the result from the JSON value or the text of the response. */
  readonly convert: (answer: unknown) => T;
  /** The result if the response has no content; null by default. */
  readonly empty?: T;
  readonly callback: ApiCallback<T>;
}

export function startLoading(callback: ApiCallback<never>): void {
  if (callback instanceof ProgressApiCallback && callback.showLoading) {
    restHooks.showLoading(callback.loadMode, callback);
  }
}

export function buildRequest(request: RequestParts, rootAddress: string): HttpRequest {
  if (restSettings.isPosMode()) setAccessClientToken(restSettings.getAccessClientToken());
  const { method, path, pathParameters, queryParameters, headers = {}, body, timeout } = request;
  return {
    method,
    address: `${rootAddress}/api${buildPath(path, pathParameters, queryParameters)}`,
    headers: toHeaders([
      ...Object.entries(headers),
      ...getAuthenticationHeaders(),
      [RequestHeader.ACCEPT, request.accept],
      [RequestHeader.CONTENT_TYPE, request.contentType],
    ]),
    body: typeof body === 'object' && body && !(body instanceof FormData) ? JSON.stringify(body) : body,
    timeout: timeout ?? host.getApiRequestTimeout(),
  };
}

/** Builds a request and shows the loading indication. Throws if no server is known yet. */
export function begin<T>(request: RestRequest<T>): { httpRequest: HttpRequest; rootAddress: string } {
  const rootAddress = getRootAddress();
  if (rootAddress === null) throw new ConnectionException("The server's address isn't known");
  const httpRequest = buildRequest(request, rootAddress);
  startLoading(request.callback);
  return { httpRequest, rootAddress };
}

/** Sends a request that has been built. An error is passed to `fail`, not to the request's callback. */
export function exchange<T>(
  { accept, convert, empty, callback }: RestRequest<T>,
  httpRequest: HttpRequest,
  fail: (error: unknown) => void,
): void {
  sendHttp(httpRequest, {
    onAnswer(answer) {
      restHooks.setOnline();
      callback.setResponse(answer);
      let result: T | null;
      try {
        if (!isSuccess(answer)) throw toServerException(answer);
        const content = readContent(answer, httpRequest, accept);
        result = content === undefined ? (empty ?? null) : convert(content);
      } catch (error) {
        fail(error);
        return;
      }
      if (!isBlank(answer.getHeader(RequestHeader.PARTIAL_DATA))) restHooks.showPartialData();
      callback.onSuccess(result as T);
    },
    onFailure(error) {
      restHooks.setOnline();
      fail(error);
    },
  });
}

export function isSuccess({ status }: RestResponse): boolean {
  return status >= 200 && status < 300;
}

/** The JSON value or the text of a response; undefined if it has no content. */
function readContent(
  answer: RestResponse,
  { method, address }: HttpRequest,
  accept?: string | null,
): unknown {
  const type = answer.getHeader(RequestHeader.CONTENT_TYPE);
  if (!accept || answer.status === 204 || type === null) return undefined;
  const isType = (name: string) => accept.includes(name) && type.includes(name);
  if (isType('application/json')) return parseJson(answer.text);
  if (isType('text/plain') || isType('text/html')) return answer.text;
  // Keep the query out of the message, which is logged: it may contain secrets.
  const [place] = address.split('?');
  throw new ConnectionException(
    `Error! Don't know how to handle the received content type ${type} when calling ${method} ${place} expected ${accept}`,
  );
}

/** Throws an error of our own, because the browser's would quote the response. */
function parseJson(text: string): unknown {
  try {
    return dropNulls(JSON.parse(text));
  } catch {
    throw new SyntaxError("The server's answer is no valid JSON");
  }
}

/**
 * The error for an error response. If the application doesn't know the status, the error says so.
 * @param wrapText uses a body that isn't JSON as the error's message
 */
export function toServerException(answer: RestResponse & Partial<HttpAnswer>, wrapText = false): unknown {
  try {
    const json = JSONUtils.parse<unknown>(answer.text, null);
    const fallback = wrapText ? { exceptionMessage: answer.text } : null;
    const body = typeof json === 'object' && json ? (json as JsonObject) : fallback;
    const error = new ServerMobileRestException(fromStatus(answer.status), body);
    noteRefusedSession(error, answer.sentHeaders);
    return error;
  } catch (error) {
    return error;
  }
}
