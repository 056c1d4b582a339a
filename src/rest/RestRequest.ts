import { host } from '@/host/HostLibrary';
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
  /** Texts and forms travel as they are, an object or a list as its JSON text. */
  readonly body?: string | FormData | object | null;
  readonly accept?: string | null;
  readonly contentType?: string | null;
  /** In milliseconds; without it the general one holds. */
  readonly timeout?: number;
  /** It must never be carried out twice: the application doesn't send it again, wherever the server is found. */
  readonly once?: boolean;
}

/** One request to the platform server, and what becomes of its answer. */
export interface RestRequest<T> extends RequestParts {
  /** Makes the result of the answer's JSON value or text. */
  readonly convert: (answer: unknown) => T;
  /** The result of an answer without content; null unless given. */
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

/** Builds a request, shows that it runs and has it sent. Before a server is known it fails. */
export function begin<T>(
  request: RestRequest<T>,
  send: (httpRequest: HttpRequest, rootAddress: string) => void,
): void {
  const { callback } = request;
  const rootAddress = getRootAddress();
  if (rootAddress === null) {
    callback.onFailure(new ConnectionException("The server's address isn't known"));
    return;
  }
  const httpRequest = buildRequest(request, rootAddress);
  startLoading(callback);
  send(httpRequest, rootAddress);
}

/** Sends what was built of a request. A failure goes to `fail` in place of the request's callback. */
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

/** The JSON value or the text of an answer; undefined when it has none. */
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
  // The query may hold what only the server should see.
  const [place] = address.split('?');
  throw new ConnectionException(
    `Error! Don't know how to handle the received content type ${type} when calling ${method} ${place} expected ${accept}`,
  );
}

/** The browser's own error would quote the answer. */
function parseJson(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    throw new SyntaxError("The server's answer is no valid JSON");
  }
}

/**
 * The error that an answer stands for; another one for a status that the application doesn't know.
 * @param wrapText keeps a body that isn't JSON as the error's message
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
