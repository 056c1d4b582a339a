import type { RestResponse } from './ApiCallback';
import type { HttpMethod } from './HttpMethod';
import {
  ConnectionException,
  ServerMobileRestException,
  UnsendableHeaderException,
} from './model/errors/exceptions';
import { ResponseHttpStatus } from './model/errors/ResponseHttpStatus';

export interface HttpRequest {
  readonly method: HttpMethod;
  readonly address: string;
  readonly headers?: ReadonlyMap<string, string>;
  readonly body?: string | FormData | null;
  /** How long the whole response may take, in ms; 0 means no limit. */
  readonly timeout?: number;
  /** Whether the response is a file, which arrives as `content` and not as text. */
  readonly isBinary?: boolean;
  /** Called with the share of the body that has been sent, from 0 to 1. */
  readonly onProgress?: (share: number) => void;
}

export interface HttpAnswer extends RestResponse {
  readonly content: Blob | null;
  readonly sentHeaders: HttpRequest['headers'];
}

export interface HttpReceiver {
  /** Also called when the connection is lost: the status is then 0. */
  onAnswer(answer: HttpAnswer): void;
  /** The request couldn't be sent, or took too long. */
  onFailure(error: unknown): void;
}

/** The functions that end the requests in flight. */
const running = new Set<() => void>();

/** Ends all requests in flight as if they had taken too long. */
export function endRequests(): void {
  for (const end of running) end();
}

/**
 * Sends a request, and calls the receiver once.
 * @returns ends the request as if it had taken too long
 */
export function sendHttp(request: HttpRequest, receiver: HttpReceiver): () => void {
  const http = new XMLHttpRequest();
  try {
    open(http, request);
  } catch (error) {
    receiver.onFailure(error);
    return () => {};
  }

  let isLate = false;
  http.ontimeout = () => {
    isLate = true;
  };
  const end = () => {
    isLate = true;
    http.abort();
  };
  running.add(end);
  http.onloadend = () => {
    running.delete(end);
    if (isLate) receiver.onFailure(new ServerMobileRestException(ResponseHttpStatus.TIMED_OUT, null));
    else receiver.onAnswer(answerOf(http, request));
  };
  const { onProgress } = request;
  if (onProgress) {
    http.upload.onprogress = ({ lengthComputable, loaded, total }) => {
      if (lengthComputable) onProgress(loaded / total);
    };
  }
  http.send(request.body);
  return end;
}

/** Opens the request. Replaces the browser's errors, since they quote the headers, which may contain a password. */
function open(http: XMLHttpRequest, request: HttpRequest): void {
  try {
    http.open(request.method, request.address);
  } catch {
    throw new ConnectionException("The server's address isn't valid");
  }
  http.timeout = request.timeout ?? 0;
  http.responseType = request.isBinary ? 'blob' : 'text';
  for (const [name, value] of request.headers ?? []) {
    try {
      http.setRequestHeader(name, value);
    } catch {
      throw new UnsendableHeaderException(name);
    }
  }
}

function answerOf(http: XMLHttpRequest, { isBinary, headers }: HttpRequest): HttpAnswer {
  return {
    sentHeaders: headers,
    status: http.status,
    text: isBinary ? '' : http.responseText,
    content: isBinary ? http.response : null,
    getHeader: (name) => http.getResponseHeader(name),
  };
}
